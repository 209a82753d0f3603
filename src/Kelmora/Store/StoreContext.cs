using Kelmora.Foundation;

namespace Kelmora.Store;

/// <summary>A set of purchases and the bank that pays for them.</summary>
[StandIn]
public class StoreContext : Component
{
    /// <summary>What was bought of one item, and when.</summary>
    public readonly record struct PurchaseInstance(StoreItem Item, int Tiers)
    {
        public float Time { get; init; } = Clock.Time;
    }

    public readonly List<StoreItem> AvailableItems = [];

    private readonly List<PurchaseInstance> _purchases = [];

    /// <summary>Told of every purchase.</summary>
    public event Action<StoreContext, StoreItem>? OnPurchase;

    public IStoreBridge? Bridge { get; private set; }

    /// <summary>In the order of buying.</summary>
    public IReadOnlyList<PurchaseInstance> Purchases => _purchases;

    public void Bind(IStoreBridge bridge) => Bridge = bridge;

    public StoreItem? GetItemByFileId(string fileId)
    {
        foreach (var item in AvailableItems)
            if (item.FileId == fileId)
                return item;
        return null;
    }

    public PurchaseInstance GetPurchase(StoreItem item)
    {
        foreach (var purchase in _purchases)
            if (ReferenceEquals(purchase.Item, item))
                return purchase;
        return default;
    }

    /// <summary>One more tier, without payment.</summary>
    public void ForcePurchase(StoreItem item)
    {
        var tiers = GetPurchase(item).Tiers + 1;
        _purchases.RemoveAll(purchase => ReferenceEquals(purchase.Item, item));
        _purchases.Add(new PurchaseInstance(item, tiers));
        OnPurchase?.Invoke(this, item);
    }

    /// <summary>What the purchases come to is worked out once, when the hold ends.</summary>
    public Hold BeginHold() => default;

    public readonly struct Hold : IDisposable
    {
        public void Dispose() { }
    }

    /// <summary>Takes over what a save holds.</summary>
    public void OverwritePurchases(List<PurchaseInstance> purchases)
    {
        _purchases.Clear();
        _purchases.AddRange(purchases);
    }
}
