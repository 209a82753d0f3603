/*
 * Gives access to the item catalogue and passes purchases and the bank on to a default store.
 * Items come from a fixed array and from providers that register themselves; GetAllItems joins the
 * two.
 */
using Kelmora.Foundation;

namespace Kelmora.Store;

/// <summary>The catalogue of all items, and the default store for sellers that have none of their own.</summary>
public class StoreManager : Singleton<StoreManager>
{
    public StoreItem[] Items = [];
    public StoreContext? Default;

    private readonly List<IStoreItems> _storeItems = [];

    public IStoreBridge? DefaultBridge => Default?.Bridge;

    public static implicit operator StoreContext?(StoreManager manager) => manager.Default;

    public void Bind(IStoreBridge bridge) => Default?.Bind(bridge);

    public void RegisterItems(IStoreItems provider, bool enable) => _storeItems.AddRemove(provider, enable);

    /// <summary>
    /// Without a default store the result is BadCall.
    /// </summary>
    public StoreContext.PurchaseAwaiter BeginPurchase(StoreItem item) =>
        Default?.BeginPurchase(item) ?? StorePurchaseResult.BadCall;

    /// <summary>
    /// Searches the fixed array only, not the providers. The first match wins.
    /// </summary>
    public StoreItem? GetItemByFileId(string fileId)
    {
        foreach (var item in Items)
            if (item.FileId == fileId)
                return item;
        return null;
    }

    /// <summary>
    /// Appends to the list without clearing it or removing duplicates.
    /// </summary>
    public void GetAllItems(List<StoreItem> items)
    {
        items.AddRange(Items);
        foreach (var provider in _storeItems)
            provider.GetItems(items);
    }
}
