/*
 * Runs the button's frame: it fetches the store if needed, lets the base class fill the cards,
 * settles which item is selected, turns a long press into an action, then places the cards and
 * restyles the button. The order matters, since selecting and placing read the cards just filled,
 * and the look depends on the selection. The selection, press and expansion it works on are also
 * changed by clicks and pointer events.
 */
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;

namespace Kelmora.Menus;

// Animates the column of items, and updates the button.
public partial class UIStoreQSPanel
{
    private static readonly Easing.EStateful<Easing.EOut<Easing.EPower>> Opening = Easing.StatefulPowerOut(0.15f, 4);

    protected override void OnFrame()
    {
        // The panel may be open before the game has started.
        if (Store is null && Play?.GetStore(StoreType) is { } store)
            Initialise(store, StoreMask);
        base.OnFrame();
        // While the ability is on, a selected item that has lost its card stays selected.
        var isInUse = Toggleable is { Ability: UIAbilityToggle.Abilities.InvokeAbility } toggle && toggle.GetState();
        // SetExpanded selects this object on opening, so the column closes once the selection
        // moves elsewhere.
        if (_isExpanded.IsSet && PointerSystem.Current?.IsSelectedWithin(SceneObject) != true)
            SetExpanded(false);
        FollowWeapon();
        if (!Selected.IsValid && FindLast() is { } last)
            Select(last);
        // When the selected item is used up, the next one is selected.
        if (!isInUse && Selected.Item is { } item && FindUIItem(item) is null)
            TakeToHand(Cards is [{ } next, ..] && GetComesByItself(next) ? next.Item : default);
        if (_press.Value is not null && _press.TimeSinceEvent > ActivationDelay)
        {
            if (Toggleable is not null)
                Toggleable.ToggleAbility();
            else if (ItemTemplate is not null)
                SetExpanded(true);
            // Makes a held press fire once, and leaves OnPointerUp no press to take for a tap.
            _press.Clear();
        }
        if (ItemTemplate is not null)
            PlaceCards((RectTransform)ItemTemplate.Transform);
        var state = isInUse ? UIVisualStateSet.ItemStates.Maxed
            : Selected.IsValid ? UIVisualStateSet.ItemStates.Purchased
            : GetHasItems() ? UIVisualStateSet.ItemStates.Available : UIVisualStateSet.ItemStates.Locked;
        if (EmptyHint is not null)
            EmptyHint.Enabled = state == UIVisualStateSet.ItemStates.Locked;
        Apply(Background, BackgroundSet, state);
        Apply(Icon, IconSet, state);
        Apply(Text, TextSet, state);
        if (Cue != "" && Text is Text label)
        {
            // Kept before the first overwrite, so that the label's own text can come back when the
            // items run out.
            _emptyText ??= label.Value;
            label.Value = state == UIVisualStateSet.ItemStates.Locked ? _emptyText : Cue;
        }
    }

    private static void Apply(Graphic? graphic, UIVisualStateSet? set, UIVisualStateSet.ItemStates state)
    {
        if (graphic is not null)
            set?.Apply(graphic, state);
    }

    /// <summary>Selects the weapon that the squad carries, even when it got the weapon elsewhere.</summary>
    private void FollowWeapon()
    {
        var soldiers = Play?.Squad?.Soldiers;
        for (var i = 0; i < soldiers?.Count; i++)
        {
            // The first soldier with a weapon decides; if no card shows that weapon, the selection
            // stays as it is.
            if (soldiers[i].Weapon is not { } weapon)
                continue;
            if (!ReferenceEquals(Selected.Item, weapon) && FindUIItem(weapon) is { } card)
                Select(card);
            return;
        }
    }

    private UIStoreItem? FindLast()
    {
        for (var i = 0; i < Cards?.Count; i++)
            if (Cards[i].Item.Item?.FileId is { } id && id == Preferences.GetString(LastKey))
                return Cards[i];
        return null;
    }

    /// <summary>False for what costs gems: a player who throws one firework after the other would use it up unawares.</summary>
    private bool GetComesByItself(UIStoreItem card) => !ReferenceEquals(card.Item.Item?.GetTier(0).Cost.Currency, Play?.PremiumResource);

    private void PlaceCards(RectTransform template)
    {
        var isOpen = _isExpanded.IsSet;
        var share = isOpen ? Opening.Evaluate(_isExpanded) : Easing.StatefulLinear(_isExpanded.TimeSinceEvent, Clock.FrameTime, 0.1f);
        // Moves by a share of the distance left, so a column reversed halfway goes on from where
        // it is.
        _activation += ((isOpen ? 1 : 0) - _activation) * Scalar.Clamp01(share);
        var spacing = isOpen ? 1 - (1 - _activation) * (1 - _activation) : _activation;
        var height = template.Rect.Height;
        for (var i = 0; i < Cards?.Count; i++)
        {
            var card = (RectTransform)Cards[i].Transform;
            // With _activation at 0.5 while opening, spacing is 1 - 0.5 * 0.5 = 0.75, so the card
            // at index 2 lies 1.5 - 0.5 = 1 height above the template.
            card.AnchoredPosition = template.AnchoredPosition + new Vector2(0, height * spacing * i - height * (1 - _activation));
            card.SceneObject.Active = height * spacing > 0;
        }
    }
}
