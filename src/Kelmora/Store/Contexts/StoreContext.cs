namespace Kelmora.Store;

/// <summary>
/// One place where store items are owned: the whole game, the hero's bag, a base. What is owned makes its state,
/// which is never changed in place but always built anew.
/// </summary>
public partial class StoreContext : Component
{
    /// <summary>Bought once, in this order, when the store is made.</summary>
    public StoreItem[] DefaultPurchased = [];

    /// <summary>What the store offers, and finds again in a save.</summary>
    public List<StoreItem> AvailableItems = [];

    private readonly List<PurchaseInstance> _purchases = [];

    /// <summary>Told of every item of which more is owned than before, also while a save is read.</summary>
    public event Action<StoreContext, StoreItem>? OnPurchase;

    /// <summary>How much is owned of one item, and since when.</summary>
    public readonly record struct PurchaseInstance(StoreItem Item, int TiersPurchased)
    {
        public float PurchaseTime { get; init; } = Clock.Time;

        public bool IsPurchased => TiersPurchased > 0;
        public bool IsMaxed => Item is { IsInfiniteTier: false } && TiersPurchased >= Item.TierCount;
    }

    public IStoreBridge? Bridge { get; private set; }

    /// <summary>In the order in which the items were first bought.</summary>
    public IReadOnlyList<PurchaseInstance> Purchases => _purchases;

    public void Bind(IStoreBridge? bridge) => Bridge = bridge;

    /// <summary>Its own bank, else that of the store everybody shares.</summary>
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

    /// <summary>Empty when nothing was bought of it.</summary>
    public PurchaseInstance GetPurchase(StoreItem item)
    {
        var hint = -1;
        return GetPurchase(item, ref hint);
    }

    /// <summary>The hint is where it was last found, and becomes where it is.</summary>
    public virtual PurchaseInstance GetPurchase(StoreItem item, ref int indexHint)
    {
        if (indexHint < 0 || indexHint >= _purchases.Count || !ReferenceEquals(_purchases[indexHint].Item, item))
            indexHint = GetPurchaseI(item);
        return indexHint < 0 ? default : _purchases[indexHint];
    }

    /// <summary>The tier that would be sold next; without a limit always the first.</summary>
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

    /// <summary>Carries out a command that happens once; false when this store knows none of that name.</summary>
    public virtual bool InvokeCommand(in Modification.CommandData command, ref Modification.CommandContext context) => false;

    /// <summary>Carries out a command that holds while it is owned.</summary>
    public virtual bool ApplyCommand(in Modification.CommandData command, ref Modification.CommandContext context) => false;

    protected override void OnCreate()
    {
        foreach (var item in DefaultPurchased)
            ForcePurchase(item);
    }
}
