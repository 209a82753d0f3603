/*
 * Offers one store item in two ways. SelectItem leaves the payment to BuyOrWatch at the item's
 * present tier, while BeginBuyWithAdWatch waits for an advert and then hands the item over with
 * ForcePurchase. Both use the Store that OnCreate fetches for StoreType, and do nothing without
 * it.
 */
using System.Threading.Tasks;
using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>Sells one item on the panel of a building, for its price or for an advert.</summary>
public class UIBPanelBuy : UIBPanelExtra, IUIStoreContext
{
    private const float Spread = 20;

    public UIStoreItem? StoreItemUI;
    public Play.StoreTypes StoreType = Play.StoreTypes.Play;

    public StoreContext? Store { get; set; }

    public int GetItemTierLimit(UIStoreItem item) => int.MaxValue;
    public Sprite? GetStateIcon(UIStoreItem item, StoreItemStates state) => null;
    public void ModifyTier(ref StoreItem.TierData tier) { }

    public void SelectItem(UIStoreItem item)
    {
        if (item.Item.Item is { } bought && Store is { } store)
            store.BuyOrWatch(bought, bought.GetTier(store)).Forget();
    }

    public void BeginBuyWithAdWatch() => Watch().Forget();

    protected override void OnCreate() => Store = Game.Instance?.Play?.GetStore(StoreType);

    private async ValueTask Watch()
    {
        // Checked before the advert, so that the player doesn't watch one when there is no base,
        // store or item to complete the purchase with.
        if (Panel?.Component is not MonoEntity { Segment: not null } || Store is not { } store || StoreItemUI is not { Item.Item: { } item } card)
            return;
        if (!await AdvertOffers.Watch())
            return;
        store.ForcePurchase(item);
        // The panel may have closed during the advert. The purchase is already made by then, and
        // only the reveal and the burst of icons are skipped.
        if (Game.Instance is not { PlayUI: { } hud } || !card.IsAlive())
            return;
        hud.ShowRevealDialog(item);
        var burst = new ResourceZoomer.Instance
        {
            Type = new() { Sprite = item.Configuration.Overrides is [var first, ..] ? first.Data.Icon : null },
            Source = new() { Transform = card.Transform },
            Destination = new() { Transform = card.Transform },
            Spread = Spread,
        };
        Game.Instance.Play.World?.Effects?.ResourceZoomer?.AddInstance(ref burst);
    }
}
