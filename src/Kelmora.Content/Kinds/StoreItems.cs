/*
 * Fills the stores with their goods and hands these out again by name or by store. Make turns each
 * row into a StoreItem: the Card holds what is shown and what it costs, Does and While build the
 * effect, and Sell puts them together and adds the item to Assets. Assets is the only state; the
 * properties search it anew on each call, so Make has to run before they are used. Each item
 * carries a mask of bits, and GetAll picks items by comparing bits.
 */
using Kelmora.Content.Look;
using Kelmora.Content.Models;
using Kelmora.Engine.Interface;
using Kelmora.Store;
using static Kelmora.Store.Modification.CommandData;

namespace Kelmora.Content.Kinds;

/// <summary>
/// The items of the stores, one row for each, except the hero's things. Prices are those of the first base.
/// </summary>
public static class StoreItems
{
    // The masks of the stores. A store offers the items that share a bit with its mask.
    public const int BaseMask = 1;
    /// <summary>
    /// Each mask is one bit of its own, so that masks can be joined with |. As TimedMask is 128,
    /// the next free one is 256.
    /// </summary>
    public const int HeroMask = 2;
    public const int PremiumMask = 4;
    public const int BonusMask = 8;
    public const int MineMask = 16;
    public const int AbilityMask = 32;
    public const int FerryMask = 64;

    /// <summary>The mask of items that no store sells. Panels give them for a while, after an advert.</summary>
    private const int TimedMask = 128;

    /// <summary>
    /// A context is named after its type, so renaming the type changes the string as well.
    /// </summary>
    private const string Base = nameof(StoreContext_BaseSegment);
    private const string Game = nameof(StoreContext_Play);

    /// <summary>An item that every base owns from the beginning.</summary>
    public static StoreItem NightShift => Find("Night shift");

    /// <summary>
    /// The text has to be the Name on the card in Make; a change to one needs the same change to
    /// the other.
    /// </summary>
    public static StoreItem AutoFuse => Find("Auto Fuse");
    public static StoreItem PedlarsCrate => Find("Pedlar's crate");
    public static StoreItem BoxOfWages => Find("Box of wages");
    public static StoreItem NewPlanks => Find("New planks");
    public static StoreItem Permit => Find("Permit");

    /// <summary>The items that bases buy, get for a held wave, or have for a while.</summary>
    public static IEnumerable<StoreItem> ForBases => GetAll(BaseMask | BonusMask | TimedMask);

    /// <summary>The items that a base may get for a held wave.</summary>
    public static IEnumerable<StoreItem> Bonuses => GetAll(BonusMask);

    /// <summary>The items that change the whole game.</summary>
    public static IEnumerable<StoreItem> ForGame => GetAll(PremiumMask | MineMask | FerryMask);

    /// <summary>
    /// The currencies have to be in Assets already, because prices and minimum amounts hold what is
    /// found here.
    /// </summary>
    internal static void Make()
    {
        var coins = Assets.Find<Currency>(Money.Coins);
        var gems = Assets.Find<Currency>(Money.Gems);

        // Without a mask, a row goes to the stores of the bases and its commands work in the Base
        // context. The price starts at 300 and grows by 3, so the second one is at 300 * 3 = 900.
        Sell(new("Overtime", "overtime", Icons.Mint, "What is built earns a tenth more.", Tiers: 5, Price: new(coins, 300), Times: 3),
            While("StandardIncomeFactor*=1.1"));
        // The factor raises a rate, not a wait: 1 / 1.15 is about 0.87, so the wait shrinks by
        // some 13 percent, the eighth in the text.
        Sell(new("Quick hands", "hands", Icons.Crate, "Crates come an eighth sooner.", Tiers: 3, Price: new(coins, 400), Times: 4),
            While("CrateSpawnRateFactor*=1.15"));
        // Both ends of the range rise by one, so it moves up without getting wider.
        Sell(new("Better crates", "crates", Icons.Upgrade, "Crates hold more than the cheapest.", Tiers: 1, Price: new(coins, 10_000)),
            While("CrateSpawnQualityMin+=1", "CrateSpawnQualityMax+=1"));
        // The mask replaces the default, so BaseMask has to be named again for the item to be sold
        // as well as given for a held wave.
        Sell(new("Lucky screws", "screws", Icons.Works, "A tenth more hits count double.", Tiers: 3, Price: new(coins, 600), Times: 4),
            While("CritDamageChance+=0.1"), BaseMask | BonusMask);
        Sell(new("Haggling", "haggle", Icons.Sell, "Turrets a tenth cheaper.", Tiers: 3, Price: new(coins, 2_000), Times: 5), While("TurretCostFactor*=0.9"));
        var night =
            Sell(new("Night shift", "night", Icons.Moon, "Wages while you are away, 15 min longer.", Tiers: 3, Price: new(coins, 5_000), Times: 8),
                While("IdleIncomeDurationMin=30"));
        // Sell leaves one override, which sets the duration to 30. It stays first, and the entry
        // for LevelId 1 adds 15 to that, which makes 45; a second "=" would discard the 30.
        night.Configuration.Overrides =
        [
            night.Configuration.Overrides[0],
            new() { LevelId = 1, Data = new() { Cost = new(coins, 5_000), Modification = Does(Base, While("IdleIncomeDurationMin+=15")) } },
        ];
        Sell(new("Spring floor", "floor", Icons.Move, "Everybody walks faster here.", Tiers: 2, Price: new(coins, 300), Times: 5),
            While("MoveSpeedFactor*=1.2"));
        // The price is one watched advert, and no tier count is given, so it can be had again and
        // again. TimedMask keeps it out of Bonuses.
        Sell(new("Auto Fuse", "autofuse", Icons.Fuse, "Equal turrets fuse by themselves for half an hour.", Price: new(Currency.AdWatch, 1)),
            While("AutoFuseRate=0.5"), TimedMask).IsForATime = true;

        // A bonus is given and not bought, so the card has no price. This modification isn't made
        // by Does, so it has to name its contexts itself.
        Sell(new("Turret from the attic", "attic", Icons.Turret, "Dusty. Works."),
            new Modification_SpawnTurret { Level = -5, BelowBest = 2, ValidContexts = [Base] }, BonusMask);
        // This is no interpolated string: both pairs of braces stay in the text as a placeholder
        // for the amount.
        Sell(new("Lasting wages", "wages", Icons.Mint, "{{Amount}} coins more a minute, and growing."),
            new Modification_LastingWages { Levels = 5, ValidContexts = [Base] }, BonusMask);
        // Older saves contain this id.
        Sell(new("Wages in advance", "tenmin", Icons.Coin, "{{Amount}} coins, now."), Wages(3, new(coins, 100)), BonusMask);
        Sell(new("Strong tea", "tea", Icons.Tea, "Wounds close a quarter sooner."), Does(Base, While("HealInterval*=0.75")), BonusMask);

        Sell(new("Union rate", "union", Icons.Mint, "All you build earns a quarter more.", Tiers: 3, Price: new(gems, 15), Times: 1.5f),
            Does(Game, While("StandardFactor*=1.25")), PremiumMask);
        Sell(new("Sharp eyes", "eyes", Icons.Attack, "A tenth of your hits count double.", Tiers: 1, Price: new(gems, 10)),
            Does(Game, While("MercinaryCriticalStrike+=0.1")), PremiumMask);
        Sell(new("Good lenses", "lenses", Icons.Searchlight, "A tenth of all turrets' hits count double.", Tiers: 2, Price: new(gems, 15), Times: 1.5f),
            Does(Game, While("TurretCritDamageChance+=0.1")), PremiumMask);
        // The command list is empty, so owning the permit changes no value by itself. Other code
        // can get the item through the Permit property.
        Sell(new("Permit", "permit", Icons.Mine, "You may dig. Signed, with a stamp.", Tiers: 1, Price: new(coins, 60_000)), Does(Game, []), MineMask);
        // Sell fills the ItemWithLook instead of making a plain StoreItem, so the box has a pile
        // of coins to show.
        Sell(new("Box of wages", "box", Icons.Coin, "{{Amount}} coins, now.", Price: new(gems, 10)), Wages(10, new(coins, 1_000)), PremiumMask,
            new ItemWithLook(PileOfCoins()));
        Sell(new("New planks", "planks", Icons.Build, "Mends the jetty. Then others can land, and be hired.", Tiers: 1, Price: new(coins, 2_500)),
            Does(Game, []), FerryMask);
        // A duration of 0 adds no wages, which leaves the minimum amount: one token.
        Sell(new("Hero token", "token", Icons.Token, "Hires a hero.", Tiers: 4, Price: new(gems, 3)),
            new Modifier_DeliverResourceByDuration
            {
                Duration = 0, MinimumAmount = new(Assets.Find<Currency>(Money.HeroTokens), 1),
                ValidContexts = [Game]
            }, FerryMask);
        Sell(new("Pedlar's crate", "pedlar", Icons.Bag, "Half an hour of wages, 20 gems, a turret no worse than your best.", Tiers: 1, Price: new(gems, 40)),
            new Modification_StarterPack { StandardIncomeSeconds = new(coins, 30), PremiumIncome = new(gems, 20), ValidContexts = [Game] }, PremiumMask);
    }

    /// <summary>What the card of an item shows.</summary>
    /// <param name="Tiers">How often it can be bought; 0 for any number of times.</param>
    /// <param name="Price">The price of the first one.</param>
    /// <param name="Times">The factor by which the price grows with each one.</param>
    private readonly record struct Card(string Name, string Id, Sprite Icon, string Says, int Tiers = 0, ResourceSet Price = default, float Times = 1);

    /// <summary>
    /// The short form for commands that work in a base. Effects on the whole game need the other
    /// overload, where the mask has no default.
    /// </summary>
    private static StoreItem Sell(Card card, Modification.CommandData[] commands, int mask = BaseMask) => Sell(card, Does(Base, commands), mask);

    /// <summary>
    /// An item passed as made keeps its own type and extras, but its name, id, mask, icon and
    /// configuration are overwritten.
    /// </summary>
    private static StoreItem Sell(Card card, Modification does, int mask, StoreItem? made = null)
    {
        var item = made ?? new StoreItem();
        item.Name = card.Name;
        item.FileId = card.Id;
        item.MaskId = mask;
        item.FlatIcon = card.Icon;
        // The one override names no LevelId. Rows that differ by level add further overrides after
        // this call, as the night shift does.
        item.Configuration = new()
        {
            MaxTierCount = card.Tiers,
            Overrides = [new() { Data = new() { Name = card.Name, Description = card.Says, Icon = card.Icon, Cost = card.Price, CostFactor = card.Times,
                Modification = does } }],
        };
        return Assets.Add(item);
    }

    private static Transform PileOfCoins()
    {
        var pile = new SceneObject("Coins");
        Finds.CoinPile(pile);
        return Exhibits.Of(pile);
    }

    internal static Modification Does(string context, Modification.CommandData[] commands) => new() { Commands = commands, ValidContexts = [context] };

    /// <summary>
    /// The duration is in seconds: 3 minutes become 180. Both contexts are valid because a base
    /// gets such wages as a bonus, while the box is sold for the whole game.
    /// </summary>
    private static Modifier_DeliverResourceByDuration Wages(int minutes, ResourceSet atLeast) =>
        new() { Duration = minutes * 60, MinimumAmount = atLeast, ValidContexts = [Base, Game] };

    /// <summary>Makes commands that have an effect for as long as the item is owned.</summary>
    internal static Modification.CommandData[] While(params string[] commands) =>
        Array.ConvertAll(commands, static command => Modification.ParseCommand(command) with { Type = ModificationTypes.Continuous });

    private static StoreItem Find(string name) => Assets.Find<StoreItem>(name)!;

    /// <summary>
    /// The list is new on each call, so callers may change it without touching Assets.
    /// </summary>
    private static List<StoreItem> GetAll(int mask)
    {
        var items = new List<StoreItem>();
        Assets.GetAll(items);
        // One shared bit is enough. Lucky screws have 1 | 8 = 9, and 9 & 8 isn't 0, so Bonuses
        // keeps them; Overtime has 1, and 1 & 8 is 0, so it goes. A StoreItemKv is dropped
        // whatever its mask.
        items.RemoveAll(item => (item.MaskId & mask) == 0 || item is StoreItemKv);
        return items;
    }
}
