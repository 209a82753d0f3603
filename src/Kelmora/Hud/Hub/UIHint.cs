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

    public UIToolTip.ToolTipData GetToolTipData() => Item?.GetToolTipData() ?? new(Title, Text, Icon);

    public void OnPointerEnter(PointerEvent pointer) => PlayUI?.ToggleToolTip(this, Transform, true);
    public void OnPointerExit(PointerEvent pointer) => PlayUI?.ToggleToolTip(this, Transform, false);

    protected override void OnDisable() => PlayUI?.ToggleToolTip(this, Transform, false);
}
