/*
 * Fills one row of the list with a base or squad and, when selected, asks the play screen to view
 * it, then closes the list above.
 */
using Kelmora.Bases;
using Kelmora.Gui;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>A button that shows a base or the squad.</summary>
public sealed class UIViewSelectItem : Component, IUIItem<Component>
{
    /// <summary>The text "Name".</summary>
    public DynamicText DynamicText = new();

    public Component Item { get; private set; } = null!;

    public void Initialise(Component item)
    {
        Item = item;
        SceneObject.Active = true;
        // A tooltip name wins; an item without one falls back to the list's own naming, which
        // gives "-none-" for unknown types.
        DynamicText.SetDynamic("Name", (item as UIToolTip.IToolTipTarget)?.GetToolTipData().Name ?? UIViewSelectList.GetNameOf(item));
        DynamicText.Push();
    }

    public void SelectItem()
    {
        switch (Item)
        {
            case Squad squad:
                UIPlay.Instance?.BeginViewSquad(squad);
                break;
            case BaseSegment segment:
                UIPlay.Instance?.BeginViewSegment(segment);
                break;
            // Also reached while Item is still null, so Initialise has to come before any
            // selection. The throw leaves the list open.
            default:
                throw new NotImplementedException($"{Item} cannot be looked at.");
        }
        GetAbove<UIViewSelectList>()?.SetVisible(false);
    }
}
