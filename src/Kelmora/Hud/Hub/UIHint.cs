using Kelmora.Engine.Interface;

namespace Kelmora.Hud;

/// <summary>Shows a hint while the pointer is on this control: what a button without text does, or more about a row.</summary>
public sealed class UIHint : UIPlayComponent, IPointerEnterHandler, IPointerExitHandler, UIToolTip.IToolTipTarget
{
    public string Title = "";
    public string Text = "";
    public Sprite? Icon;

    /// <summary>The item whose data the hint shows in place of its own title, text and icon.</summary>
    public UIToolTip.IToolTipTarget? Item;

    // A pointer that is on this control, until the hint opens. For the mouse, it waits for a movement, so that it doesn't cover a
    // page that has just opened under it.
    private PointerEvent? _entered;

    public UIToolTip.ToolTipData GetToolTipData() => Item?.GetToolTipData() ?? new(Title, Text, Icon);

    public void OnPointerEnter(PointerEvent pointer) => _entered = pointer;
    public void OnPointerExit(PointerEvent pointer) => Close();

    protected override void OnFrame()
    {
        if (_entered is not { } pointer || pointer.IsMouse && pointer.Delta == default)
            return;
        _entered = null;
        PlayUI?.ToggleToolTip(this, Transform, true);
    }

    protected override void OnDisable() => Close();

    private void Close()
    {
        _entered = null;
        PlayUI?.ToggleToolTip(this, Transform, false);
    }
}
