using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Store;
using Kelmora.Tests.Game;
using Kelmora.Units;

namespace Kelmora.Tests.Campaign;

// How the player spends money: on small things at once, on larger ones when they cost a third of the purse; the rest goes into turrets.
internal sealed partial class CampaignHand
{
    // In the order of the bases. A building that needs a blueprint is built once that was found.
    private static readonly string[][] Plans =
    [
        ["Mint", "Works office", "Mint", "Windup", "Outfitter", "Polisher"],
        ["Mint", "Works office", "Mint", "Windup", "Tea tent", "Big Ear"],
        ["Mint", "Windup", "Mint", "Polisher"],
        ["Mint", "Works office", "Switchboard", "Crow's nest", "Windup", "Mint"],
        ["Mint", "Works office", "Mint", "Windup", "Dinner bell"],
    ];

    private const double MinutesToSave = 3;
    private const double SmallChange = 0.02;
    private const int Shops = 4;

    private bool _isWornOut;
    private int _shop = Shops - 1;

    /// <summary>Visits one shop after the other: turrets, buildings and their offices, things for gems, things for the hero.</summary>
    private bool Shop()
    {
        // After the hero fell, the player looks for something better to hold or to wear.
        if (_isWornOut && BuyFrom(Owner.Store_Inventory!, null))
            return true;
        _isWornOut = false;
        for (var i = 0; i < Shops; i++)
            if ((_shop = (_shop + 1) % Shops) switch
            {
                0 => BuyTurret(),
                1 => Improve(),
                2 => SwapShells() || BuyFrom(Owner.Store_Play!, null),
                _ => BuyFrom(Owner.Store_Inventory!, null),
            })
                return true;
        return false;
    }

    private bool Improve()
    {
        foreach (var segment in World.BaseSegmentSystem!.ActiveSegments.ToArray())
            if (Build(segment) || LevelUp(segment) || BuyFrom(segment.StoreContext!, segment) || BuyLastLevel(segment))
                return true;
        return false;
    }

    /// <summary>Swaps all sixty shells for gems.</summary>
    private bool SwapShells()
    {
        if (Owner.GetResource(Assets.Find<Currency>(Money.Shells))?.TakeWhole(60) != true)
            return false;
        Owner.GetResource(Owner.PremiumResource)!.Deliver(50);
        diary.First("swaps sixty shells");
        return true;
    }

    /// <summary>True while the pedlar offers his crate, for which the player saves his gems.</summary>
    private static bool IsPedlarWaiting =>
        World.Entities.OfType<EStarterPack>().Any(pedlar => pedlar.SceneObject.Active) && !StoreItems.PedlarsCrate.GetIsMaxed(Owner.Store_Play!);

    private static async ValueTask Watch(StoreContext store, StoreItem item)
    {
        if (await AuthoredGame.Game.AdvertManager!.BeginAdWatch())
            store.ForcePurchase(item);
    }

    private static bool IsSmall(ResourceSet price, double share = 0.34) =>
        !price.IsAdvert && Owner.CanAfford(price) && price.Amount <= Owner.GetResource(price.Currency)!.Amount * share;

    private bool Build(BaseSegment segment)
    {
        if (segment.Slots.Find(slot => slot is ESlotBuilding { IsAvailable: true, BoundItem: null, Buildables.Length: > 0 }) is not ESlotBuilding free)
            return false;
        var standing =
            segment.Structures.Select(structure => structure is EBuildingConstruction site ? site.Instance?.Type?.Name : structure.Type?.Name).ToList();
        foreach (var kind in Plans[segment.SegmentId])
        {
            var template = Array.Find(free.Buildables, building => building.Type!.Name == kind)!;
            if (standing.Remove(kind) || !template.Type!.IsUnlocked && !Owner.PlayRegistry!.GetIsUnlocked(template.Type))
                continue;
            var limit = free.GetLimitingResource(template);
            if (ReferenceEquals(limit.Currency, Assets.Find<Currency>(Money.Watts)))
                template = Array.Find(free.Buildables, building => building.Type!.Name == "Windup")!;
            if (!free.AttemptBuild(template).IsSuccess)
                return false;
            diary.Note($"{segment.Configuration.Name} builds {template.Type!.Name}");
            return true;
        }
        return false;
    }

    private bool LevelUp(BaseSegment segment)
    {
        foreach (var structure in segment.Structures)
            if (structure is IEntityLevelable building && building.GetLevelUpCost() is { IsNone: false } price && IsSmall(price) && building.AttemptLevelUp())
            {
                diary.First($"{structure.Type!.Name} raised");
                return true;
            }
        return false;
    }

    private bool BuyFrom(StoreContext store, BaseSegment? segment)
    {
        if (segment is not null && !segment.Structures.Any(building => building is EBuildingStore { IsPowered: true }))
            return false;
        if (store is StoreContext_Inventory && !diary.Has("building Outfitter"))
            return false;
        var items = new List<StoreItem>();
        store.GetItems(items);
        foreach (var item in items)
        {
            // One of each thing that is used up is enough.
            if (item.MaskId == StoreItems.BonusMask || item.IsInfiniteTier && diary.Has($"item {item.Name}") || item.GetIsMaxed(store))
                continue;
            var price = item.GetTier(store).Cost;
            if (price.IsAdvert && Owner.CanAfford(price) && !diary.Has($"item {item.Name}"))
            {
                Watch(store, item).Forget();
                diary.First($"item {item.Name}");
                return true;
            }
            var isForGems = ReferenceEquals(price.Currency, Owner.PremiumResource);
            if (price.IsNone || !IsSmall(price, isForGems ? 1 : item is EI_Weapon ? 0.8 : 0.34)
                || isForGems && item != StoreItems.PedlarsCrate && IsPedlarWaiting)
                continue;
            if (!store.BeginPurchase(item).GetResult().IsSuccess)
                continue;
            diary.First($"item {item.Name}");
            if (item is EI_Weapon weapon)
                World.Squad!.TryToEquip(weapon);
            return true;
        }
        return false;
    }

    /// <summary>Buys the last level of a base that has no wave left.</summary>
    private bool BuyLastLevel(BaseSegment segment)
    {
        if (GetWavesLeft(segment) > 0 || segment.IsGrown || World.UpgradeSystem!.IsUpgrading(segment, segment.Level)
            || !Owner.Consume(new(Owner.StandardResource, 10)))
            return false;
        diary.Note($"{segment.Configuration.Name} buys level {segment.Level + 2}");
        return World.UpgradeSystem.BeginUpgrade(segment, segment.Level).Upgradable is not null;
    }

    /// <summary>
    /// Buys the turret that is worth most for its price, of those that can be paid within a few minutes and have a free place.
    /// Turrets that cost little against the purse are passed over.
    /// </summary>
    private bool BuyTurret()
    {
        var purse = Owner.GetResource(Owner.StandardResource)!.Amount;
        var limit = purse + MinutesToSave * World.EstimateIncomePerMinute(Owner.StandardResource);
        (ETurret Kind, ResourceSet Price, ESlotBase Slot, double Worth)? best = null;
        foreach (var kind in Owner.TurretTypes!)
        {
            if (kind is not ETurret { Type: { } type } turret || !Owner.GetTurretUnlockState(type, 0).IsRevealed
                || TurretActions.Upgrade.GetPurchaseCost(turret) is not { IsNone: false } price || FindRoom(turret) is not var (segment, slot))
                continue;
            if (price.IsAdvert && Owner.CanAfford(price))
            {
                WatchFor(turret, slot).Forget();
                diary.First($"earns {type.Name} with an advert");
                return true;
            }
            price = TurretActions.Upgrade.GetPurchaseCost(turret, segment);
            if (!ReferenceEquals(price.Currency, Owner.StandardResource) || price.Amount > limit || price.Amount < purse * SmallChange)
                continue;
            var worth = Math.Pow(2, turret.GlobalLevel) / price.Amount;
            if (worth > (best?.Worth ?? 0))
                best = (turret, price, slot, worth);
        }
        if (best is not var (wanted, cost, place, _) || !Owner.CanAfford(cost) || !Owner.Consume(cost))
            return false;
        Deliver(wanted, place);
        World.ChallengeSystem!.NotifyTurretBuy(wanted.Type!, cost);
        diary.First($"buys {wanted.Type!.Name}");
        return true;
    }

    private static async ValueTask WatchFor(ETurret turret, ESlotBase slot)
    {
        if (await AuthoredGame.Game.AdvertManager!.BeginAdWatch() && !slot.HasBoundItem)
            Deliver(turret, slot);
    }

    private static void Deliver(ETurret turret, ESlotBase slot) => MonoEntityExt.Create(turret, slot, slot.GetPivot()).SetSelfLevel(0);

    private static (BaseSegment Segment, ESlotBase Slot)? FindRoom(ETurret turret)
    {
        foreach (var segment in World.BaseSegmentSystem!.ActiveSegments)
            if (segment.GetAcceptsTurret(turret) && segment.FindSlotFor(segment.Position, turret) is { } slot)
                return (segment, slot);
        return null;
    }
}
