/*
 * Connects the store panel to the building each time the panel is shown. The base call comes first
 * and sets Component, which both store callbacks read later to pass purchases and selections on to
 * the building.
 */
using Kelmora.Bases;
using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>The panel of a building that sells items. It shows the building's store.</summary>
public class UIEntityWithStore : UIBuildingPanel, INamedCmdPanel
{
    public UIStorePanel? StorePanel;

    /// <summary>True to show the name of the building above the panel.</summary>
    public bool EnableName = true;

    string? INamedCmdPanel.DisplayName => EnableName ? DisplayName : null;

    public override void InitialiseAndShow(Component? component)
    {
        base.InitialiseAndShow(component);
        BindStore(component);
    }

    public void BindStore(Component? component)
    {
        if (StorePanel is not { } panel)
            return;
        // A component without a store of its own gets the default store, or null when no manager
        // is alive, and keeps the panel's own mask.
        var (context, mask) = component is IEntityWithStore store
            ? (store.StoreContext, store.StoreMask)
            : (StoreManager.Instance.IsAlive() ? StoreManager.Instance.Default : null, panel.Mask);
        // A cast that fails gives null, which clears what the previous building had set.
        panel.ItemFilter = component as IEntityWithStoreFilter;
        panel.ItemTiersEnabled = component as IEntityWithStoreEnabled;
        panel.HeroItemSource = component as IEntityWithStoreHeroItem;
        panel.TierModifier = component as IEntityModifyTier;
        // Called with null only to ask whether the building has its own list; PlainPanel passes a
        // list to have it filled.
        panel.ItemsSource = component is IEntityWithStoreItems source && source.GetStoreItems(null) ? source : null;
        panel.Initialise(context, mask);
        panel.OnPurchaseEvent = NotifyPurchase;
        panel.OnSelectEvent = AttemptSelect;
    }

    /// <summary>
    /// False when Component isn't a living store building.
    /// </summary>
    private bool AttemptSelect(UIStoreItem card) => Component is EBuildingStore building && building.IsAlive() && building.AttemptSelectItem(card);

    private void NotifyPurchase(StoreContext store, UIStoreItem card, StorePurchaseResult result)
    {
        if (!result.IsSuccess)
            return;
        if (Component is EBuildingStore building && building.IsAlive())
            building.NotifyItemPurchased(card);
    }
}
