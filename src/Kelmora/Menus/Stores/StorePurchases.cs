using System.Threading.Tasks;
using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>How screens buy.</summary>
public static class StorePurchases
{
    /// <summary>Pays the price; where that is an advert, shows one.</summary>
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
