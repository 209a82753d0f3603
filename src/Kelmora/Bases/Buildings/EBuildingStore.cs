using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Menus;
using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>A building that sells. Its level may limit which tiers it has.</summary>
public class EBuildingStore
    : EBuildingLevelable<EBuildingStore.LevelState>, IEntityWithStore, IEntityWithStoreEnabled, IEntityWithStoreItems, IEntityWithDynamicText
{
    /// <summary>Whose purchases they are.</summary>
    public Play.StoreTypes Store;

    /// <summary>It sells the items that share a bit with it.</summary>
    public uint Mask = uint.MaxValue;

    /// <summary>Comes before the store of that type.</summary>
    public CrossSceneReference<StoreContext>? StoreContextRef;

    /// <summary>What it lists itself.</summary>
    public StoreItemMeta[] AvailableItems = [];

    public record struct StoreItemMeta(Play.StoreTypes StoreType, StoreItem Item);

    /// <param name="MaxTier">0 or less for no limit.</param>
    public record struct LevelState(int MaxTier)
    {
        public static int Infinite => int.MaxValue;
    }

    public uint StoreMask => Mask;

    public StoreContext? StoreContext =>
        StoreContextRef is { IsValid: true } reference ? reference.ResolveObject() : Segment?.GetStore(Store) ?? Play?.GetStore(Store);

    /// <summary>Only what the base itself owns is dearer in a dearer base, also on its free ground; the rest costs the same everywhere.</summary>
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

    /// <summary>What the next level sells besides.</summary>
    public void PushDynamicText(DynamicText text)
    {
        var next = Levelable.GetState(Level + 1).MaxTier;
        text.SetDynamic("Stats", HasNextLevel ? $"Level {Level + 2}: {(next > 0 ? $"{next} upgrades of each" : "all upgrades")}" : "");
    }

    /// <summary>Something was sold here.</summary>
    public virtual void NotifyItemPurchased(UIStoreItem item)
    {
        NotifyWorked();
        AttemptSelectItem(item);
    }

    /// <summary>Whether the building does something of its own with a card that was clicked.</summary>
    public virtual bool AttemptSelectItem(UIStoreItem item) => false;
}
