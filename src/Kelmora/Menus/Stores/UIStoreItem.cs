using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Hud;

namespace Kelmora.Menus;

/// <summary>The card of an item in a store.</summary>
[StandIn]
public class UIStoreItem : UIPlayComponent, IUIItem<StoreItemPair>
{
    /// <summary>Shows "Name".</summary>
    public DynamicText DynamicText = new();

    public Image? Icon;
    public Image? OverlayIcon;

    private IUIStoreContext? storeUI;

    public StoreItemPair Item { get; set; }

    private IUIStoreContext? StoreUI => storeUI ??= GetAbove<IUIStoreContext>();

    public virtual void Initialise(StoreItemPair item)
    {
        Item = item;
        SceneObject.Active = item.IsValid;
    }

    public void Purchase() => StoreUI?.SelectItem(this);

    protected override void OnAfterFrame()
    {
        if (Item is not { Store: { } store, Item: { } item })
            return;
        var tier = item.GetTier(Math.Min(store.GetNextTier(item), item.TierCount - 1));
        DynamicText.SetDynamic("Name", tier.Name ?? item.Name);
        DynamicText.Push();
        if (Icon is not null)
            Icon.Sprite = item.FlatIcon ?? tier.Icon;
        if (OverlayIcon is null)
            return;
        OverlayIcon.Sprite = StoreUI?.GetStateIcon(this, default);
        OverlayIcon.Enabled = OverlayIcon.Sprite is not null;
    }
}
