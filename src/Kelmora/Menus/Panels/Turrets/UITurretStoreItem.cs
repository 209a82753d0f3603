/*
 * Shows one turret at one level, and passes a click on the price to the store above it. Initialise
 * writes the texts that depend only on the turret and its level. OnAfterFrame then asks the store
 * in each frame for the price, the room and the income, since these change during play, and ends
 * with the purchase animation. The store must have been found in OnCreate before any of this has
 * an effect.
 */
using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>The card of a turret at one of its levels.</summary>
public partial class UITurretStoreItem : Component, IUIItem<TurretLevelType>
{
    /// <summary>The texts "Name", "Level", "Income", "Damage", "DmgInt", "DPM", "Description" and "Cost".</summary>
    public DynamicText DynamicText = new();

    public Image? Icon;
    public UIVisualStateSet? IconSet;
    public UICostButton? CostButton;

    private TimedEvent _purchaseTime;
    private bool _hasRoom = true;
    /// <summary>
    /// The weaker turret that a purchase would replace; null when there is none.
    /// </summary>
    private TurretType? _replaced;

    /// <summary>True when the next kind of turret now costs less than this one.</summary>
    private bool _isOutgrown;

    public UITurretStore? TurretStoreUI { get; private set; }
    public TurretLevelType Item { get; private set; }

    public void Initialise(TurretLevelType item)
    {
        Item = item;
        // LookForRoom writes the description only when these two values change. They are reset
        // together with the plain description below, so that a card that gets another item doesn't
        // keep a stale comparison.
        _replaced = null;
        _isOutgrown = false;
        if (item.Type is { } type)
        {
            var level = type.GetLevelConfig(item.Level);
            if (Icon is not null)
                Icon.Sprite = type.Icon;
            DynamicText.SetDynamic("Name", type.Name);
            // The global level, so that no two kinds show the same number.
            DynamicText.SetDynamic("Level", type.BaseLevel + item.Level + 1, NumberFormat.Clicker);
            var (damage, interval) = item.TurretPrefab?.GetShot(level) ?? default;
            DynamicText.SetDynamic("Damage", damage, NumberFormat.Clicker);
            DynamicText.SetDynamic("DmgInt", interval, NumberFormat.Fraction);
            // Damage per minute: 10 damage at an interval of 0.5 gives 10 * 60 / 0.5 = 1200. An
            // interval of 0 shows 0 instead of dividing by it.
            DynamicText.SetDynamic("DPM", interval > 0 ? damage * TimeSpan.SecondsPerMinute / interval : 0, NumberFormat.Clicker);
            DynamicText.SetDynamic("Description", type.Description);
        }
        DynamicText.Push();
        SceneObject.Active = true;
    }

    /// <summary>Called by the button with the price.</summary>
    public void Purchase() => TurretStoreUI?.PurchaseItem(this);

    /// <summary>
    /// Starts the animation: Hop measures its time from this event.
    /// </summary>
    public void NotifyPurchased() => _purchaseTime.Set();

    protected override void OnCreate() => TurretStoreUI = GetAbove<UITurretStore>();

    protected override void OnAfterFrame()
    {
        if (Item.TurretPrefab is null || TurretStoreUI is not { Play: { } play } store)
            return;
        var price = store.GetCost(this);
        // Must come before the next line, because it sets _hasRoom.
        LookForRoom(store, price);
        var isForSale = !price.IsNone && _hasRoom;
        ShowPrice(price, play, isForSale);
        DynamicText.SetDynamic("Income", store.GetIncomePerMinute(this));
        // An advert counts as available without a check of what the player can afford.
        if (IconSet is not null && Icon is not null)
            IconSet.Apply((Graphic)Icon,
                !isForSale ? UIVisualStateSet.ItemStates.Locked
                : price.IsAdvert || play.CanAfford(price) ? UIVisualStateSet.ItemStates.Available
                : UIVisualStateSet.ItemStates.Unaffordable);
        DynamicText.Push();
        Hop();
    }

    /// <summary>
    /// Checks whether there is a slot for the turret, and writes on the card which weaker turret would be replaced.
    /// </summary>
    private void LookForRoom(UITurretStore store, ResourceSet price)
    {
        var before = (_replaced, _isOutgrown);
        _hasRoom = store.HasRoomFor(this, out _replaced);
        // Only prices in the same currency are compared, and an equal price doesn't count: at 500
        // here, the next kind must cost 499 or less.
        _isOutgrown = Item.Type!.NextUpgrade is { } better && store.GetCost(better) is var other && other.Currency == price.Currency
            && other.Amount < price.Amount;
        // Without this return, the text would be written and the pointer renewed in every frame.
        if ((_replaced, _isOutgrown) == before)
            return;
        // The hint about the price wins over the one about the replaced turret.
        DynamicText.SetDynamic("Description", _isOutgrown ? "Dearer with each one bought."
            : _replaced is not null ? $"Comes in place of a weaker {_replaced.Name}." : Item.Type.Description);
        if (CostButton is not null)
            PointerSystem.Current?.Renew(CostButton.SceneObject);
    }

    private void ShowPrice(ResourceSet price, Play play, bool isForSale)
    {
        if (CostButton is not null)
        {
            // A price of none is never for sale here, so the button looks locked and not
            // purchased.
            CostButton.UpdateWithCost(price, unavailable: !isForSale);
            if (isForSale)
                CostButton.CostDisplay?.ConfigureAsStatic(price, UIResourceDisplay.Types.Cost);
            else
                CostButton.CostDisplay?.ConfigureAsStatic(0, UIResourceDisplay.Types.Disabled, Currency.Locked);
        }
        // The order of the cases matters: without a price the item isn't for sale either, so
        // "Locked" has to be tested before "No room".
        var text = DynamicText.GetDynamic("Cost");
        if (price.IsNone)
            text.SetValue("Locked");
        else if (!isForSale)
            text.SetValue("No room");
        else if (price.IsAdvert)
            text.SetValue(AdvertOffers.Label);
        else
            text.SetValue(price.Amount, NumberFormat.Clicker);
        // A button with a text state sets the colour of its text itself.
        if (CostButton?.TextState is null)
            text.SetColor(!isForSale ? Grey : play.GetColor(price), perserveAlpha: false);
    }
}
