using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Menus;

/// <summary>One item of a store at hand, and the others in a column above it. A long press uses the one at hand.</summary>
public partial class UIStoreQSPanel : UIStorePanel, IPointerDownHandler, IPointerUpHandler, IFoldOut
{
    private const float ActivationDelay = 0.5f;

    /// <summary>Keeps what was taken to hand last, to be there again the next time.</summary>
    private const string LastKey = "LastKit";

    /// <summary>Shows the item at hand.</summary>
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

    /// <summary>What the button says once there is something to take to hand.</summary>
    public string Cue = "";

    /// <summary>Says where such things are to be had, as long as there are none.</summary>
    public UIHint? EmptyHint;

    private TimedEvent<StoreItemPair> _selected;
    private TimedEvent _isExpanded;
    private TimedEvent<PointerEvent> _press;
    private TimedEvent<UIStoreItem> _hovered;
    private float _activation;

    // The button's own words.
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

    /// <summary>Takes it to hand, in place of buying it.</summary>
    public override void SelectItem(UIStoreItem item)
    {
        if (item.Item.Item is EI_Weapon weapon && Play?.Squad is { } squad)
            foreach (var soldier in squad.Soldiers)
                soldier.EquipWeapon(weapon).Forget();
        Select(item);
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
                // Of one kind alone there is nothing to choose.
                SetExpanded(isClosed && !(Cards is [{ Item.Item: var only }] && ReferenceEquals(only, Selected.Item)));
                // Whoever presses "Firework 2" wants one; the others are there to choose.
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
