/*
 * Shows one entry of the list with its texts, its tooltip and a button for deleting. The first
 * call of Delete only sets _isAsked and changes the cue; a further call runs the action that the
 * entry carries, so the row needs no knowledge of where the entry is stored.
 */
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Hud;

namespace Kelmora.Menus;

/// <summary>A row of the <see cref="UIServiceList"/>. Deleting takes two clicks, because it can't be undone.</summary>
public class UIServiceListItem : Component, IUIItem<UIServiceList.Entry>, UIToolTip.IToolTipTarget
{
    /// <summary>The texts "Name", "Value" and "Cue".</summary>
    public DynamicText DynamicText = new();

    public Button? BtnDelete;

    private bool _isAsked;

    public UIServiceList.Entry Item { get; private set; } = new("", "", "");

    public void Initialise(UIServiceList.Entry item)
    {
        Item = item;
        SceneObject.Active = true;
        // Achievements and scores come without a delete action, so their rows hide the button.
        BtnDelete?.SceneObject.Active = item.Delete is not null;
        DynamicText.SetDynamic("Name", item.Name);
        DynamicText.SetDynamic("Value", item.Value);
        ShowCue();
    }

    public UIToolTip.ToolTipData GetToolTipData() => new(Item.Name, Item.Meaning);

    public void Delete()
    {
        if (_isAsked)
        {
            Item.Delete?.Invoke();
            return;
        }
        _isAsked = true;
        ShowCue();
    }

    private void ShowCue()
    {
        DynamicText.SetDynamic("Cue", _isAsked ? "For good?" : "Delete");
        DynamicText.Push();
    }
}
