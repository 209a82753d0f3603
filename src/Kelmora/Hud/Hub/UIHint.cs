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

    // The mouse, if this control has come under it without a movement of the mouse. The hint then waits for one, so that
    // it doesn't cover a page that has just opened.
    private PointerEvent? _resting;

    public UIToolTip.ToolTipData GetToolTipData() => Item?.GetToolTipData() ?? new(Title, Text, Icon);

    public void OnPointerEnter(PointerEvent pointer)
    {
        _resting = pointer.IsMouse && pointer.Delta == default ? pointer : null;
        if (_resting is null)
            PlayUI?.ToggleToolTip(this, Transform, true);
    }

    public void OnPointerExit(PointerEvent pointer) => Close();

    protected override void OnFrame()
    {
        if (_resting is not null)
            OnPointerEnter(_resting);
    }

    protected override void OnDisable() => Close();

    private void Close()
    {
        _resting = null;
        PlayUI?.ToggleToolTip(this, Transform, false);
    }
}
