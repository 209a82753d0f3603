/*
 * Lists the offers of the selected store building in a fixed set of button rows. OnFrame rebuilds
 * the offers when the selection changes or the refresh time has come, then writes them to the rows
 * by index. A click runs the action stored at the same index, so rows and offers must keep the
 * same order. Each action holds the shop, item and tier it was built with.
 */
using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Input;
using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>What is sold at what is selected, as a plain list.</summary>
[StandIn]
public sealed class PlainPanel : Component
{
    private const float RefreshInterval = 0.25f;

    public SceneObject? Panel;
    public Text? Title;
    public Text? Note;
    public Row[] Rows = [];

    private readonly List<Sale> _offers = [];
    private MonoEntity? _shown;
    private double _nextRefresh;

    public readonly record struct Row(Button Button, Text Label, Text Price);

    /// <summary>Something for a price, and what happens when it is wanted.</summary>
    private readonly record struct Sale(string Name, ResourceSet Price, Action Take);

    protected override void OnEnable()
    {
        for (var i = 0; i < Rows.Length; i++)
        {
            // A for loop has one variable for all its rounds, so without this copy every button
            // would pass Rows.Length.
            var index = i;
            Rows[i].Button.Clicked += () => Take(index);
        }
        Panel!.Active = false;
    }

    protected override void OnFrame()
    {
        if (Game.Instance is not { Play: { IsLoaded: true, World.Selection: { } selection } play })
            return;
        var selected = selection.GetHeroEntity();
        // A new selection is shown at once; the same one is read again only after 0.25 on the
        // unscaled clock.
        if (ReferenceEquals(selected, _shown) && Clock.UnscaledNow < _nextRefresh)
            return;
        _shown = selected;
        _nextRefresh = Clock.UnscaledNow + RefreshInterval;
        _offers.Clear();
        if (selected.IsAlive())
            Collect(selected, play);
        // Anything that offers nothing, including an empty selection, hides the panel.
        Panel!.Active = _offers.Count > 0;
        if (_offers.Count == 0)
            return;
        Title!.Value = selected!.Name;
        Note!.Value = (selected as EBuilding)?.Type?.Description ?? "";
        // With three rows, five offers show only the first three, and two offers hide the last
        // row.
        for (var i = 0; i < Rows.Length; i++)
        {
            var isShown = i < _offers.Count;
            Rows[i].Button.SceneObject.Active = isShown;
            if (!isShown)
                continue;
            Rows[i].Label.Value = _offers[i].Name;
            Rows[i].Price.Value = $"{TextExt.StringifyValue(_offers[i].Price.Amount, NumberFormat.Clicker)} <icon={Icon(_offers[i].Price)}>";
            Rows[i].Price.Color = play.GetColor(_offers[i].Price);
        }
    }

    /// <summary>
    /// An advert is tested first; any currency other than Gems gets the coin icon.
    /// </summary>
    private static string Icon(ResourceSet price) => price.IsAdvert ? "Advert" : price.Currency?.Name is "Gems" ? "Gem" : "Coin";

    private void Take(int index)
    {
        // The list may have become shorter than the rows.
        if (index >= _offers.Count)
            return;
        _offers[index].Take();
        // Makes the next frame rebuild the list, since a purchase can change prices or use up an
        // item.
        _nextRefresh = 0;
    }

    private void Collect(MonoEntity selected, Play play)
    {
        if (selected is not EBuildingStore { StoreContext: { } store } shop)
            return;
        var own = new List<StoreItemPair>();
        // The building's own list takes precedence. Otherwise the store's items are offered that
        // share at least one mask bit with the shop: mask 6 takes an item with 2, but not one with
        // 1.
        if (shop.GetStoreItems(own))
            foreach (var pair in own)
                Offer(shop, pair.Store, pair.Item, play);
        else
            foreach (var item in store.AvailableItems)
                if ((item.MaskId & shop.Mask) != 0)
                    Offer(shop, store, item, play);
    }

    private void Offer(EBuildingStore shop, StoreContext? store, StoreItem? item, Play play)
    {
        // Leaves out items that are maxed, have no tier, cost nothing or are paid for with an
        // advert.
        if (store is null || item is null || item.GetIsMaxed(store) || item.GetTier(store) is not { Cost: { IsNone: false, IsAdvert: false } } tier)
            return;
        // Changed before the offer is stored, so the price in the row is also the one that Buy
        // passes on.
        shop.ModifyTier(ref tier);
        _offers.Add(new(tier.Name ?? "", tier.Cost, () => Buy(shop, store, item, tier, play)));
    }

    private static void Buy(EBuildingStore shop, StoreContext store, StoreItem item, in StoreItem.TierData tier, Play play)
    {
        if (store.BeginPurchase(item, tier).GetResult().IsSuccess)
            shop.NotifyWorked();
        else
            Refuse(shop, tier.Cost);
    }

    private static void Refuse(MonoEntity item, ResourceSet cost)
    {
        if (Game.Instance is { PlayUI: { } hud })
            hud.ShowInsufficientCost(item, cost);
    }
}
