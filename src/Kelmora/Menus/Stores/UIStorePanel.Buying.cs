/*
 * Turns a click on a card into a purchase and reports how it ended. SelectItem filters the click,
 * then starts AttemptPurchaseItem without waiting for it; that method checks the card's state,
 * buys through the store and hands the result to NotifyPuchaseEvent, which shows a failure and
 * raises OnPurchaseEvent. A click refused before the store is asked only shows a message and
 * raises no event.
 */
using System.Threading.Tasks;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Store;

namespace Kelmora.Menus;

// Handles a click on a card, and the result of a purchase.
public partial class UIStorePanel
{
    public virtual void SelectItem(UIStoreItem item)
    {
        if (OnSelectEvent?.Invoke(item) == true || item.Item is not { Store: { } store, Item: not null })
            return;
        // A maxed item has no missing level, so it passes here and gets its message in
        // AttemptPurchaseItem.
        if (GetMissingLevel(item) == 0)
            AttemptPurchaseItem(store, item).Forget();
        else
            ShowPurchaseError("You must level up this building first");
    }

    public virtual void NotifyPuchaseEvent(StoreContext store, UIStoreItem item, StorePurchaseResult result)
    {
        // Tested first, so that a bad call gets its own message and not one worked out from the
        // cost.
        if (result.Type == StorePurchaseResult.Types.BadCall)
            ShowPurchaseError("You cannot buy this yet");
        else if (!result.IsSuccess)
            ShowPurchaseError(GetRefusal(result.Cost));
        OnPurchaseEvent?.Invoke(store, item, result);
    }

    public static void ShowPurchaseError(string message) => UIPlay.Instance?.ShowMessage("Failed", message);

    /// <summary>
    /// The text that tells why a purchase failed. When the player could pay, he has no room for more of the item.
    /// </summary>
    internal static string GetRefusal(ResourceSet price) =>
        price.IsAdvert ? AdvertOffers.GetRefusal()
        : Game.Instance?.Play?.CanAfford(price) == true ? "There is no room for more of it. Nothing was taken."
        : UIPlay.DescribeMissing(price);

    private async ValueTask AttemptPurchaseItem(StoreContext store, UIStoreItem card)
    {
        var state = card.GetState();
        if (state.IsLocked)
        {
            ShowPurchaseError("Prerequisites unsatisfied");
            return;
        }
        if (state.IsMaxed)
        {
            UIPlay.Instance?.ShowMessage("Maxed",
                card.Item.Item!.IsInfiniteTier ? "Use some first. Then you can buy more." : "You have already unlocked this item!");
            return;
        }
        var item = card.Item.Item!;
        var tier = item.GetTier(store);
        // Must come before the purchase, because the store is handed the tier as ModifyTier leaves
        // it.
        ModifyTier(ref tier);
        var result = await store.BuyOrWatch(item, tier);
        NotifyPuchaseEvent(store, card, result);
        (result.IsSuccess ? PurchaseSound : PurchaseFailSound).PlayOrNull();
    }
}
