/*
 * Fills a store panel with the items of one store when the page opens, and animates the page in
 * and out. Activate hands the panel its store and a purchase handler, which reveals an item that
 * was bought. Deactivate leaves the page enabled at first: OnAfterFrame slides it out, and OnFrame
 * disables it once the delay is over.
 */
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>The page with the items for gems. It slides down from the upper edge, moved by its pivot.</summary>
public class UIPremiumStore : UIPage
{
    private const float EntryDuration = 0.2f;
    private const float ExitDuration = 0.15f;
    private const float ExitPower = 1.5f;
    /// <summary>
    /// Has to stay longer than ExitDuration, or the page would be switched off in the middle of its
    /// slide. At present 0.15 s are to spare.
    /// </summary>
    private const float DisableDelay = 0.3f;

    public UIStorePanel? StorePanel;
    public Play.StoreTypes Store = Play.StoreTypes.Inventory;
    public uint Mask = uint.MaxValue;

    public override void Activate()
    {
        base.Activate();
        if (StorePanel is null)
            return;
        StorePanel.Initialise(Game.Instance?.Play.GetStore(Store), Mask);
        StorePanel.OnPurchaseEvent = Store_Purchased;
    }

    /// <summary>Lets the page slide out before it is switched off.</summary>
    public override void Deactivate()
    {
        Deactivate_NoDisable();
        Get<GUISubManager>()?.RevertActive();
    }

    protected override void OnFrame()
    {
        if (!IsActive && TimeSinceDeactivation > DisableDelay)
            Disable();
    }

    protected override void OnAfterFrame()
    {
        var height = IsActive
            ? Easing.PowerOut(0, 1, 2, MathF.Min(1, TimeSinceActivation / EntryDuration))
            : Easing.PowerIn(1, 0, ExitPower, MathF.Min(1, TimeSinceDeactivation / ExitDuration));
        rectTransform.Pivot = new(0.5f, height);
    }

    private static void Store_Purchased(StoreContext store, UIStoreItem card, StorePurchaseResult result)
    {
        if (result.IsSuccess && card.Item.Item is { } bought)
            UIPlay.Instance?.ShowRevealDialog(bought);
    }
}
