namespace Kelmora.Store;

/// <summary>
/// A place where store items are owned: the whole game, the hero's bag, or a base. The owned items determine its state.
/// When they change, the whole state is calculated again.
/// </summary>
public partial class StoreContext : Component
{
    /// <summary>The items that are bought when the store is created, in this order.</summary>
    public StoreItem[] DefaultPurchased = [];

    /// <summary>The items that the store offers. The purchases of a save are searched among them.</summary>
    public List<StoreItem> AvailableItems = [];

    private readonly List<PurchaseInstance> _purchases = [];

    /// <summary>Raised for every item of which more is owned than before, also while a save is loaded.</summary>
    public event Action<StoreContext, StoreItem>? OnPurchase;

    /// <summary>How many tiers of an item are owned, and when the last one was bought.</summary>
    public readonly record struct PurchaseInstance(StoreItem Item, int TiersPurchased)
    {
        public float PurchaseTime { get; init; } = Clock.Time;

        public bool IsPurchased => TiersPurchased > 0;
        public bool IsMaxed => Item is { IsInfiniteTier: false } && TiersPurchased >= Item.TierCount;
    }

    public IStoreBridge? Bridge { get; private set; }

    /// <summary>The purchases, in the order in which their items were first bought.</summary>
    public IReadOnlyList<PurchaseInstance> Purchases => _purchases;

    public void Bind(IStoreBridge? bridge) => Bridge = bridge;

    /// <summary>The money with which purchases are paid: that of this store, or else of the default store.</summary>
    public IStoreBridge? GetBridge() => Bridge ?? (StoreManager.Instance.IsAlive() ? StoreManager.Instance.DefaultBridge : null);

    public virtual void GetItems(List<StoreItem> items) => items.AddRange(AvailableItems);

    public StoreItem? GetItemByFileId(string? fileId)
    {
        foreach (var item in AvailableItems)
            if (item.FileId == fileId)
                return item;
        return null;
    }

    public StoreItem? GetItemByName(string name)
    {
        foreach (var item in AvailableItems)
            if (item.Configuration.Overrides is [var first, ..] && first.Data.Name == name)
                return item;
        return null;
    }

    public int GetPurchaseI(StoreItem item)
    {
        for (var i = 0; i < _purchases.Count; i++)
            if (ReferenceEquals(_purchases[i].Item, item))
                return i;
        return -1;
    }

    /// <summary>The purchase of an item; an empty one when nothing of it was bought.</summary>
    public PurchaseInstance GetPurchase(StoreItem item)
    {
        var hint = -1;
        return GetPurchase(item, ref hint);
    }

    /// <summary>
    /// The purchase of an item. <paramref name="indexHint"/> is the index at which it was last found, and is
    /// corrected when it has changed.
    /// </summary>
    public virtual PurchaseInstance GetPurchase(StoreItem item, ref int indexHint)
    {
        if (indexHint < 0 || indexHint >= _purchases.Count || !ReferenceEquals(_purchases[indexHint].Item, item))
            indexHint = GetPurchaseI(item);
        return indexHint < 0 ? default : _purchases[indexHint];
    }

    /// <summary>
    /// The index of the tier that can be bought next. For an item without a limit this is always the first.
    /// </summary>
    public int GetNextTier(StoreItem? item)
    {
        if (item is null)
            return -1;
        var owned = Math.Min(GetPurchase(item).TiersPurchased, item.Configuration.MaxTierCount);
        if (item.Configuration.RequireTierVerification)
            for (var tier = 0; tier < owned; tier++)
                if (item.GetTier(tier).Modification is { } modification && !Verify(modification))
                    return tier;
        return owned;
    }

    public virtual bool Verify(Modification modification) => modification.Verify(this);

    /// <summary>Runs an instantaneous command. Returns false when this store doesn't know it.</summary>
    public virtual bool InvokeCommand(in Modification.CommandData command, ref Modification.CommandContext context) => false;

    /// <summary>Applies a continuous command to the state. Returns false when this store doesn't know it.</summary>
    public virtual bool ApplyCommand(in Modification.CommandData command, ref Modification.CommandContext context) => false;

    protected override void OnCreate()
    {
        foreach (var item in DefaultPurchased)
            ForcePurchase(item);
    }
}
