using System.Linq;

namespace Kelmora.Store;

// Buying and using up items. A purchase is completed or undone as a whole, even when an error occurs.
public partial class StoreContext
{
    /// <summary>Buys the next tier of an item at its price.</summary>
    public PurchaseAwaiter BeginPurchase(StoreItem item) => BeginPurchase(item, item.GetTier(this));

    /// <summary>
    /// Buys the next tier of an item at the price of the given tier. The player pays nothing when the item is already
    /// complete, or when it can't be delivered.
    /// </summary>
    public PurchaseAwaiter BeginPurchase(StoreItem item, in StoreItem.TierData tier)
    {
        if (GetBridge() is not { } bank)
        {
            Log.Error("Attempted purchase before Store was bound!", this);
            return StorePurchaseResult.BadCall;
        }
        var cost = tier.Cost;
        if (item.GetIsMaxed(this) || !bank.CanAfford(cost))
            return StorePurchaseResult.Failed + cost;
        if (!bank.Consume(cost))
            return StorePurchaseResult.BadCall + cost;
        if (Purchase(item, +1, mustDeliver: true))
            return StorePurchaseResult.Success + cost;
        if (!cost.IsNone)
            bank.Deliver(cost, isPurchase: false);
        return StorePurchaseResult.Failed + cost;
    }

    /// <summary>Adds one tier of an item without payment. Returns the number of tiers that were owned before.</summary>
    public int ForcePurchase(StoreItem item)
    {
        var before = GetPurchase(item).TiersPurchased;
        Purchase(item, +1, mustDeliver: false);
        return before;
    }

    /// <summary>Uses up one of an item. Returns false when none is owned.</summary>
    public bool ConsumePurchase(StoreItem item)
    {
        if (!GetPurchase(item).IsPurchased)
            return false;
        Purchase(item, -1, mustDeliver: false);
        return true;
    }

    /// <summary>
    /// Replaces all purchases with those of a save. What the store owns from the beginning stays, because an older save may not name it.
    /// The state is calculated only once, at the end.
    /// </summary>
    public void OverwritePurchases(IReadOnlyList<PurchaseInstance> loaded)
    {
        using var hold = new Hold(this);
        foreach (var purchase in loaded)
        {
            using var change = new PurchaseMutateBounds(this, purchase.Item, PurchaseMutateBounds.Reasons.Deserialize);
            var at = GetPurchaseI(purchase.Item);
            if (at < 0)
                _purchases.Add(purchase);
            else
                _purchases[at] = purchase;
        }
        for (var i = _purchases.Count - 1; i >= 0; i--)
        {
            var item = _purchases[i].Item;
            if (DefaultPurchased.Contains(item) || loaded.Any(purchase => ReferenceEquals(purchase.Item, item)))
                continue;
            using var change = new PurchaseMutateBounds(this, item, PurchaseMutateBounds.Reasons.Deserialize);
            _purchases.RemoveAt(i);
        }
    }

    /// <summary>Called when the number of owned tiers of an item has changed.</summary>
    public virtual void NotifyPurchaseCountChanged(StoreItem item, int oldCount, int newCount, PurchaseMutateBounds.Reasons reason)
    {
        MarkStateDirty();
        if (newCount > oldCount)
            OnPurchase.Each(listener => listener(this, item));
    }

    /// <summary>
    /// Changes the number of owned tiers, and runs the item's instantaneous commands. When they fail and
    /// <paramref name="mustDeliver"/> is true, the change is undone, and no listener is notified.
    /// </summary>
    private bool Purchase(StoreItem item, int change, bool mustDeliver)
    {
        var at = GetPurchaseI(item);
        var before = at < 0 ? default : _purchases[at];
        if (at < 0)
        {
            at = _purchases.Count;
            _purchases.Add(default);
        }
        _purchases[at] = new PurchaseInstance(item, before.TiersPurchased + change)
        {
            PurchaseTime = change > 0 ? Clock.UnscaledTime : before.PurchaseTime,
        };
        if (!Invoke(item) && mustDeliver)
        {
            at = GetPurchaseI(item);
            if (before.Item is null)
                _purchases.RemoveAt(at);
            else
                _purchases[at] = before;
            return false;
        }
        NotifyPurchaseCountChanged(item, before.TiersPurchased, before.TiersPurchased + change, PurchaseMutateBounds.Reasons.Purchase);
        return true;
    }

    private bool Invoke(StoreItem item)
    {
        try
        {
            return item.GetTier(0).Modification?.Invoke(this) ?? true;
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
            return false;
        }
    }

    /// <summary>
    /// Surrounds a change of what is owned of an item. Disposing this notifies the store if the
    /// number of tiers has changed.
    /// </summary>
    public readonly struct PurchaseMutateBounds(StoreContext context, StoreItem item, PurchaseMutateBounds.Reasons reason) : IDisposable
    {
        private readonly int _before = context.GetPurchase(item).TiersPurchased;

        public enum Reasons
        {
            Purchase = 0,
            Deserialize = 1,
        }

        public void Dispose()
        {
            var now = context.GetPurchase(item).TiersPurchased;
            if (now != _before)
                context.NotifyPurchaseCountChanged(item, _before, now, reason);
        }
    }
}
