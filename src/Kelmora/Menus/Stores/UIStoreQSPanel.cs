using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Menus;

/// <summary>
/// A button with the selected item of a store, and a column with the others above it. A long press uses the selected item.
/// </summary>
public partial class UIStoreQSPanel : UIStorePanel, IPointerDownHandler, IPointerUpHandler, IFoldOut
{
    private const float ActivationDelay = 0.5f;

    /// <summary>The preference that keeps the item that was selected last.</summary>
    private const string LastKey = "LastKit";

    /// <summary>The card of the selected item.</summary>
    public UIStoreItem? SelectedDisplay;

    public Play.StoreTypes StoreType;
    public uint StoreMask = 0xFFFF;
    public UIAbilityToggle? Toggleable;

    public Graphic? Background;
    public UIVisualStateSet? BackgroundSet;
    public Graphic? Icon;
    public UIVisualStateSet? IconSet;
    public Graphic? Text;
    public UIVisualStateSet? TextSet;

    /// <summary>The text on the button while there are items.</summary>
    public string Cue = "";

    /// <summary>The hint that says where the player gets such items, shown while he has none.</summary>
    public UIHint? EmptyHint;

    private TimedEvent<StoreItemPair> _selected;
    private TimedEvent _isExpanded;
    private TimedEvent<PointerEvent> _press;
    private TimedEvent<UIStoreItem> _hovered;
    private float _activation;

    // The text on the button while there are no items.
    private string? _emptyText;

    public StoreItemPair Selected => _selected.Value;
    public bool IsExpanded => _isExpanded.IsSet;

    /// <summary>Whether an item would be listed here.</summary>
    public bool GetContainsItem(StoreItem item) =>
        ((uint)item.MaskId & Mask) != 0 && (ItemFilter is null || Store is { } store && ItemFilter.StoreItemFilter(store, item));

    public UIStoreItem? FindUIItem(StoreItem item)
    {
        for (var i = 0; i < Cards?.Count; i++)
            if (ReferenceEquals(Cards[i].Item.Item, item))
                return Cards[i];
        return null;
    }

    public void Select(UIStoreItem card) => TakeToHand(card.Item);

    /// <summary>Selects an item, and gives a weapon to the squad. Nothing is bought.</summary>
    public override void SelectItem(UIStoreItem item)
    {
        if (item.Item.Item is EI_Weapon weapon && Play?.Squad is { } squad)
            foreach (var soldier in squad.Soldiers)
                soldier.EquipWeapon(weapon).Forget();
        Select(item);
        if (GetComesByItself(item))
            Preferences.SetString(LastKey, item.Item.Item?.FileId);
        SetExpanded(false);
        if (Toggleable?.GetState() == false)
            Toggleable.SetState(true);
    }

    public void SetExpanded(bool expanded)
    {
        if (_isExpanded.SetChecked(expanded) && expanded && PointerSystem.Current is { } pointers)
            pointers.Selected = SceneObject;
    }

    public bool FoldAway()
    {
        if (!_isExpanded.IsSet)
            return false;
        SetExpanded(false);
        return true;
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        _hovered.Clear();
        _press.Set(pointer);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        if (_hovered.Value is { } card && card.IsAlive())
        {
            SelectItem(card);
            _hovered.Clear();
        }
        else if (_press.Value is not null && _press.TimeSinceEvent < ActivationDelay)
        {
            if (Toggleable is { } toggle && toggle.GetState() != toggle.TapToActivate)
            {
                toggle.ToggleAbility();
                SetExpanded(false);
            }
            else
            {
                var isClosed = !_isExpanded.IsSet;
                // With a single item there is nothing to choose, so the column stays closed.
                SetExpanded(isClosed && !(Cards is [{ Item.Item: var only }] && ReferenceEquals(only, Selected.Item)));
                // A click on the button also begins to use the selected item. The column shows the others.
                if (isClosed && Selected.IsValid && Toggleable is { Ability: UIAbilityToggle.Abilities.InvokeAbility } kit)
                    kit.SetState(true);
            }
        }
        _press.Clear();
    }

    protected override void OnFirstFrame()
    {
        Initialise(Play?.GetStore(StoreType), StoreMask);
        Cards?.RegisterOnCreate(FollowCard, true);
    }

    private void TakeToHand(StoreItemPair item)
    {
        _selected.Set(item);
        SelectedDisplay?.Initialise(item);
    }

    private void FollowCard(UIStoreItem card, bool isNew)
    {
        if (isNew)
            card.OnHover += Hover;
        else
            card.OnHover -= Hover;
    }

    private void Hover(UIStoreItem card, bool isOver)
    {
        if (isOver)
            _hovered.Set(card);
        else
            _hovered.Clear();
    }
}
