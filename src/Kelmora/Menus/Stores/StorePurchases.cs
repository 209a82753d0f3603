using System.Threading.Tasks;
using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>How screens buy items.</summary>
public static class StorePurchases
{
    /// <summary>Buys an item for its price, or shows an advert when that is the price.</summary>
    public static async ValueTask<StorePurchaseResult> BuyOrWatch(this StoreContext store, StoreItem item, StoreItem.TierData tier)
    {
        if (!tier.Cost.IsAdvert)
            return await store.BeginPurchase(item, tier);
        if (Game.Instance?.AdvertManager is not { } adverts || item.GetIsMaxed(store) || !await adverts.BeginAdWatch() || !store.IsAlive())
            return StorePurchaseResult.Failed + tier.Cost;
        store.ForcePurchase(item);
        return StorePurchaseResult.Success + tier.Cost;
    }
}
