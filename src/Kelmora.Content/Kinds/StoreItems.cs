using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Store;
using static Kelmora.Store.Modification.CommandData;

namespace Kelmora.Content.Kinds;

/// <summary>What is sold, a row each, but for the hero's things. Prices are those of the first base.</summary>
public static class StoreItems
{
    // Who sells what: a store offers the items that share a bit with its mask.
    public const int BaseMask = 1;
    public const int HeroMask = 2;
    public const int PremiumMask = 4;
    public const int BonusMask = 8;
    public const int MineMask = 16;
    public const int AbilityMask = 32;
    public const int FerryMask = 64;

    /// <summary>No store has it. Panels give it for a while, for a slide.</summary>
    private const int TimedMask = 128;

    private const string Base = nameof(StoreContext_BaseSegment);
    private const string Game = nameof(StoreContext_Play);

    /// <summary>Owned by every base from the beginning.</summary>
    public static StoreItem NightShift => Find("Night shift");

    public static StoreItem AutoFuse => Find("Auto Fuse");
    public static StoreItem PedlarsCrate => Find("Pedlar's crate");
    public static StoreItem BoxOfWages => Find("Box of wages");
    public static StoreItem NewPlanks => Find("New planks");
    public static StoreItem Permit => Find("Permit");

    /// <summary>What bases sell, what they get for a held wave, and what they have for a while.</summary>
    public static IEnumerable<StoreItem> ForBases => GetAll(BaseMask | BonusMask | TimedMask);

    /// <summary>What a base may get for a held wave.</summary>
    public static IEnumerable<StoreItem> Bonuses => GetAll(BonusMask);

    /// <summary>What changes the whole game.</summary>
    public static IEnumerable<StoreItem> ForGame => GetAll(PremiumMask | MineMask | FerryMask);

    internal static void Make()
    {
        var coins = Assets.Find<Currency>(Money.Coins);
        var gems = Assets.Find<Currency>(Money.Gems);

        //  name, id, tiers, price of the first, times this for each more, what it says, what it does
        Sell("Overtime", "overtime", 5, new(coins, 300), 3, "What is built earns a tenth more.", While("StandardIncomeFactor*=1.1"));
        Sell("Quick hands", "hands", 3, new(coins, 400), 4, "Crates come sooner.", While("CrateSpawnRateFactor*=1.15"));
        Sell("Better crates", "crates", 1, new(coins, 10_000), 1, "Crates hold more than the cheapest.", While("CrateSpawnQualityMin+=1", "CrateSpawnQualityMax+=1"));
        Sell("Lucky screws", "screws", 3, new(coins, 600), 4, "A tenth more hits count double.", While("CritDamageChance+=0.1"), BaseMask | BonusMask);
        Sell("Haggling", "haggle", 3, new(coins, 2_000), 5, "Turrets a tenth cheaper.", While("TurretCostFactor*=0.9"));
        var night = Sell("Night shift", "night", 3, new(coins, 5_000), 8, "Wages while you are away.", While("IdleIncomeDurationMin=30"));
        night.Configuration.Overrides =
        [
            night.Configuration.Overrides[0],
            new() { LevelId = 1, Data = new() { Cost = new(coins, 5_000), Modification = Does(Base, While("IdleIncomeDurationMin+=15")) } },
        ];
        Sell("Spring floor", "floor", 2, new(coins, 300), 5, "Everybody walks faster here.", While("MoveSpeedFactor*=1.2"));
        Sell("Auto Fuse", "autofuse", 0, new(Currency.AdWatch, 1), 1, "Equal turrets fuse by themselves for half an hour.", While("AutoFuseRate=0.5"), TimedMask).IsForATime = true;

        Sell("Turret from the attic", "attic", 0, default, 1, "Dusty. Works.", new Modification_SpawnTurret { Level = -5, BelowBest = 2, ValidContexts = [Base] }, BonusMask);
        Sell("Lasting wages", "wages", 0, default, 1, "What is built earns five percent more, for good.", Does(Base, Once("PermanentIncomeBonusLevel=1")), BonusMask);
        Sell("Ten minutes' wages", "tenmin", 0, default, 1, "{{Amount}} coins, now.", Wages(10, new(coins, 100)), BonusMask);
        Sell("Strong tea", "tea", 0, default, 1, "Recovery takes a tenth less.", Does(Base, While("HealInterval*=0.9")), BonusMask);

        Sell("Union rate", "union", 3, new(gems, 15), 1.5f, "What is built earns a quarter more, everywhere.", Does(Game, While("StandardFactor*=1.25")), PremiumMask);
        Sell("Sharp eyes", "eyes", 1, new(gems, 10), 1, "A tenth of your hits count double.", Does(Game, While("MercinaryCriticalStrike+=0.1")), PremiumMask);
        Sell("Good lenses", "lenses", 2, new(gems, 15), 1.5f, "A tenth of all turrets' hits count double.", Does(Game, While("TurretCritDamageChance+=0.1")), PremiumMask);
        Sell("Permit", "permit", 1, new(coins, 60_000), 1, "You may dig. Signed, with a stamp.", Does(Game, []), MineMask);
        Sell("Box of wages", "box", 0, new(gems, 10), 1, "{{Amount}} coins, now.", Wages(10, new(coins, 1_000)), PremiumMask);
        Sell("New planks", "planks", 1, new(coins, 2_500), 1, "Mends the jetty. Then others can land, and have things done.", Does(Game, []), FerryMask);
        Sell("Hero token", "token", 0, new(gems, 3), 1, "Hires a hero. You can hold five.",
            new Modifier_DeliverResourceByDuration { Duration = 0, MinimumAmount = new(Assets.Find<Currency>(Money.HeroTokens), 1), ValidContexts = [Game] }, FerryMask);
        Sell("Pedlar's crate", "pedlar", 1, new(gems, 40), 1, "Half an hour of wages, 20 gems, and a turret no worse than your best.",
            new Modification_StarterPack { StandardIncomeSeconds = new(coins, 30), PremiumIncome = new(gems, 20), ValidContexts = [Game] }, PremiumMask);
    }

    private static StoreItem Sell(string name, string id, int tiers, ResourceSet price, float times, string says, Modification.CommandData[] commands, int mask = BaseMask) =>
        Sell(name, id, tiers, price, times, says, Does(Base, commands), mask);

    private static StoreItem Sell(string name, string id, int tiers, ResourceSet price, float times, string says, Modification does, int mask) => Assets.Add(new StoreItem
    {
        Name = name,
        FileId = id,
        MaskId = mask,
        FlatIcon = IconOf(id),
        Configuration = new()
        {
            MaxTierCount = tiers,
            Overrides = [new() { Data = new() { Name = name, Description = says, Icon = IconOf(id), Cost = price, CostFactor = times, Modification = does } }],
        },
    });

    private static Sprite IconOf(string id) => id switch
    {
        "overtime" or "union" or "wages" or "tenmin" or "box" => Icons.Coin,
        "hands" => Icons.Crate,
        "crates" => Icons.Upgrade,
        "screws" => Icons.Works,
        "haggle" => Icons.Sell,
        "night" => Icons.Moon,
        "floor" => Icons.Move,
        "autofuse" => Icons.Fuse,
        "attic" => Icons.Turret,
        "tea" => Icons.Tea,
        "eyes" => Icons.Attack,
        "lenses" => Icons.Searchlight,
        "permit" => Icons.Mine,
        "shells" => Icons.Gem,
        "planks" => Icons.Build,
        "token" => Icons.Token,
        _ => Icons.Bag,
    };

    internal static Modification Does(string context, Modification.CommandData[] commands) => new() { Commands = commands, ValidContexts = [context] };

    private static Modifier_DeliverResourceByDuration Wages(int minutes, ResourceSet atLeast) =>
        new() { Duration = minutes * 60, MinimumAmount = atLeast, ValidContexts = [Base, Game] };

    /// <summary>Holds for as long as it is owned.</summary>
    internal static Modification.CommandData[] While(params string[] commands) => Parse(commands, ModificationTypes.Continuous);

    /// <summary>Happens when it is bought.</summary>
    private static Modification.CommandData[] Once(params string[] commands) => Parse(commands, ModificationTypes.Instantaneous);

    private static Modification.CommandData[] Parse(string[] commands, ModificationTypes type) =>
        Array.ConvertAll(commands, command => Modification.ParseCommand(command) with { Type = type });

    private static StoreItem Find(string name) => Assets.Find<StoreItem>(name)!;

    private static List<StoreItem> GetAll(int mask)
    {
        var items = new List<StoreItem>();
        Assets.GetAll(items);
        items.RemoveAll(item => (item.MaskId & mask) == 0 || item.GetType() != typeof(StoreItem));
        return items;
    }
}
