/*
 * Builds the upgrades that the store offers and registers them as assets. Make passes each one to
 * Sell, which fills in the name, icon, price and tiers. Worn upgrades take their looks from the
 * wardrobe, while helpers are shown by their own scene object. Wardrobe.Make has to run first,
 * because Wardrobe.Find throws for a piece that isn't registered.
 */
using Kelmora.Content.Look;
using Kelmora.Content.Models;
using Kelmora.Engine.Interface;
using Kelmora.Rendering;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Content.Kinds;

/// <summary>The upgrades and the helpers of the hero. The Outfitter sells three tiers of each.</summary>
public static class Upgrades
{
    /// <summary>
    /// Worn looks up one wardrobe piece per tier, so a higher number needs further pieces such as
    /// "Hard hat 4", or Make throws.
    /// </summary>
    private const int Tiers = 3;

    internal static void Make()
    {
        var coins = Assets.Find<Currency>(Money.Coins);
        Sell(Worn("Hard hat"), "Hard hat", "hat", Icons.Hat, new(coins, 400), 6, "A quarter more health.", "StrengthFactor*=1.25");
        Sell(Worn("Long sight"), "Long sight", "sight", Icons.Sight, new(coins, 900), 6, "Rifles and lamps reach a little further.", "RangeFactor*=1.15");
        Sell(Helper(Helpers.Drone()), "Drone", "drone", Icons.Drone, new(coins, 25_000), 4, "A colander. It shoots along. Each level adds a shot.");
        // Doesn't go through Helper, because the exhibit is the wardrobe piece of the second tier
        // and not the helper's own scene object.
        Sell(new EI_PassiveUpgrade { VisualsTemplate = Exhibits.Of(Wardrobe.Find("Rocket rucksack 2")), UpgradeTemplate = Helpers.RocketRucksack() },
            "Rocket rucksack", "rucksack", Icons.Rucksack, new(coins, 160_000), 4, "Fireworks. Each level adds two. Do not lean on anything.");
    }

    private static EI_PassiveUpgrade Helper(PassiveUpgrade helper) => new() { VisualsTemplate = Exhibits.Of(helper.SceneObject), UpgradeTemplate = helper };

    /// <summary>Makes an upgrade that is visible on the hero, with another look for each tier.</summary>
    private static EI_PassiveUpgrade Worn(string name)
    {
        var looks = new CustomizableItem[Tiers];
        for (var tier = 1; tier <= Tiers; tier++)
            looks[tier - 1] = Wardrobe.Find($"{name} {tier}");
        // Visuals gets one entry more than there are tiers: the first look stands at both 0 and 1,
        // so that index 2 holds "Hard hat 2" and index 3 "Hard hat 3".
        return new()
        {
            VisualsTemplate = Exhibits.Of(looks[0]), Visuals = [looks[0], .. looks],
            UpgradeTemplate = (PassiveUpgrade)new SceneObject(name).Add(new PU_Clothing { Looks = looks })
        };
    }

    private static void Sell(StoreItem item, string name, string fileId, Sprite icon, ResourceSet price, float times, string says, params string[] changes)
    {
        var does = StoreItems.Does(nameof(StoreContext_Inventory), StoreItems.While(changes));
        item.Name = name;
        item.FileId = fileId;
        item.FlatIcon = icon;
        item.MaskId = StoreItems.HeroMask;
        item.Configuration = new()
        {
            MaxTierCount = Tiers,
            Overrides = [new() { Data = new() { Name = name, Description = says, Icon = icon, Cost = price, CostFactor = times, Modification = does } }],
        };
        Assets.Add(item);
    }
}
