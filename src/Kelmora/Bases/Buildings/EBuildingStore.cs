using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Menus;
using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>A building that sells items. Its level may limit the tiers it sells.</summary>
public class EBuildingStore
    : EBuildingLevelable<EBuildingStore.LevelState>, IEntityWithStore, IEntityWithStoreEnabled, IEntityWithStoreItems, IEntityWithDynamicText
{
    /// <summary>The type of store that keeps the purchases.</summary>
    public Play.StoreTypes Store;

    /// <summary>A bit mask: the building sells the items that share a bit with it.</summary>
    public uint Mask = uint.MaxValue;

    /// <summary>The store to use in place of the one of that type.</summary>
    public CrossSceneReference<StoreContext>? StoreContextRef;

    /// <summary>Items that this building lists by itself.</summary>
    public StoreItemMeta[] AvailableItems = [];

    public record struct StoreItemMeta(Play.StoreTypes StoreType, StoreItem Item);

    /// <param name="MaxTier">The number of tiers that are sold; 0 or less for no limit.</param>
    public record struct LevelState(int MaxTier)
    {
        public static int Infinite => int.MaxValue;
    }

    public uint StoreMask => Mask;

    public StoreContext? StoreContext =>
        StoreContextRef is { IsValid: true } reference ? reference.ResolveObject() : Segment?.GetStore(Store) ?? Play?.GetStore(Store);

    /// <summary>
    /// Raises the price in an expensive base, also on its free ground, but only for items that the base itself owns.
    /// </summary>
    public override void ModifyTier(ref StoreItem.TierData tier)
    {
        if (StoreContext is StoreContext_BaseSegment)
            tier.Cost = ModifyUpgradeCost(tier.Cost, Segment?.Slots.Find(static slot => slot is ESlotBuilding { CostMultiplier: not 1 }));
    }

    public override void UpdateBuildingState()
    {
        var wasPowered = IsPowered;
        base.UpdateBuildingState();
        if (IsPowered != wasPowered)
            Play?.AllStructures?.RegisterStoreBuilding(this, IsPowered);
    }

    public int StoreItemTiersEnabled(StoreContext context, StoreItem item) =>
        Levelable.GetState().MaxTier is > 0 and var limit ? limit : LevelState.Infinite;

    public int GetLevelForTier(int tier)
    {
        var level = 0;
        while (level < Levelable.Levels.Count && Levelable.GetState(level).MaxTier is > 0 and var limit && limit <= tier)
            level++;
        return level + 1;
    }

    public bool GetStoreItems(List<StoreItemPair>? items)
    {
        if (AvailableItems is not { Length: > 0 })
            return false;
        if (items is not null)
            foreach (var (type, item) in AvailableItems)
                items.Add(new StoreItemPair(Segment?.GetStore(type) ?? Play?.GetStore(type), item));
        return true;
    }

    /// <summary>Writes what the next level adds to the items on sale.</summary>
    public void PushDynamicText(DynamicText text)
    {
        var next = Levelable.GetState(Level + 1).MaxTier;
        text.SetDynamic("Stats", HasNextLevel ? $"Level {Level + 2}: {(next > 0 ? $"{next} upgrades of each" : "all upgrades")}" : "");
    }

    /// <summary>Called when an item was sold here.</summary>
    public virtual void NotifyItemPurchased(UIStoreItem item)
    {
        NotifyWorked();
        AttemptSelectItem(item);
    }

    /// <summary>Whether the building handles a click on an item's card itself.</summary>
    public virtual bool AttemptSelectItem(UIStoreItem item) => false;
}
