using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>The card of an item in a store, with the name, the effect and the price of its next tier.</summary>
public partial class UIStoreItem : UIPlayComponent, IUIItem<StoreItemPair>, IPointerEnterHandler, IPointerExitHandler, UIToolTip.IToolTipTarget
{
    /// <summary>The texts "Name", "Description", "Cost", "Level", "Count" and "Stats".</summary>
    public DynamicText DynamicText = new();

    public Image? Icon;
    public ColourSet? IconColours;
    public UIVisualStateSet? IconSet;

    /// <summary>The icon over the card, which the screen chooses.</summary>
    public Image? OverlayIcon;

    public Image? FrameImage;
    public ColourSet? FrameColours;
    public UIVisualStateSet? FrameSet;

    public UIResourceDisplay? CostDisplay;
    public UICostButton? BuyButton;

    /// <summary>The object with the tier, which is shown from the third tier on.</summary>
    public SceneObject? LevelDisplay;

    /// <summary>True to show the icon of the item in place of that of its tier.</summary>
    public bool UseFlatIcon;

    public bool EnableToolTip = true;

    private IUIStoreContext? _storeUI;
    private bool _isToolTipShown;

    /// <summary>Raised with a card, and true when the pointer enters it or false when it leaves.</summary>
    public event Action<UIStoreItem, bool>? OnHover;

    public virtual StoreItemPair Item { get; set; }
    public ItemStateData ItemState { get; private set; }

    protected IUIStoreContext? StoreUI => _storeUI ??= GetAbove<IUIStoreContext>();

    public virtual void Initialise(StoreItemPair item)
    {
        Item = item;
        SceneObject.Active = item.IsValid;
        // The card may be drawn before its first frame, so it has to be filled now.
        Show();
    }

    public void Purchase() => StoreUI?.SelectItem(this);

    public virtual void OnPointerEnter(PointerEvent pointer)
    {
        if (EnableToolTip)
            ShowToolTip(true);
        OnHover?.Invoke(this, true);
    }

    public virtual void OnPointerExit(PointerEvent pointer)
    {
        OnHover?.Invoke(this, false);
        ShowToolTip(false);
    }

    public virtual UIToolTip.ToolTipData GetToolTipData()
    {
        if (Item.Item is not { } item)
            return default;
        var state = GetState();
        var tier = item.GetTier(state.DisplayTier);
        StoreUI?.ModifyTier(ref tier);
        var description = GetIsEnabled(item) ? ModifyString(tier.Modification, tier.Description ?? "", Item.Store) : "Requires a supporting structure";
        return new(tier.Name ?? item.Name, description, tier.Icon, state.IsMaxed ? default : tier.Cost);
    }

    public virtual ItemStateData GetState()
    {
        if (Item is not { Store: { } store, Item: { } item })
            return default;
        var next = store.GetNextTier(item);
        var limit = StoreUI?.GetItemTierLimit(this) ?? int.MaxValue;
        var tier = item.GetTier(next);
        StoreUI?.ModifyTier(ref tier);
        var isMaxed = item.GetIsMaxed(store);
        var state = (next < limit && !isMaxed && GetIsEnabled(item) ? StoreItemStates.Available : 0)
            | (next > limit && !isMaxed ? StoreItemStates.Locked : 0)
            | (next > 0 ? StoreItemStates.Purchased : 0)
            | (isMaxed ? StoreItemStates.Maxed : 0)
            | (Play?.CanAfford(tier.Cost) == true ? StoreItemStates.Affordable : 0);
        return new(Math.Min(next, item.TierCount - 1), next, store.GetPurchase(item).TiersPurchased, state);
    }

    protected override void OnDisable() => ShowToolTip(false);

    protected override void OnAfterFrame() => Show();

    private void Show()
    {
        if (!Item.IsValid)
            return;
        ItemState = GetState();
        ShowItem(Item.Store!, Item.Item!);
    }

    private bool GetIsEnabled(StoreItem item) => item is not IStoreItemWorldEnabled limited || World is { } world && limited.GetIsEnabled(world);

    private void ShowToolTip(bool isShown)
    {
        if (_isToolTipShown == isShown || isShown && !Item.IsValid)
            return;
        _isToolTipShown = isShown;
        PlayUI?.ToggleToolTip(this, Transform, isShown);
    }
}
