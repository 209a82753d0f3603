using Kelmora.Engine.Interface;

namespace Kelmora.Hud;

/// <summary>Says what a button without words is for, or more of a row or plate, while the pointer rests on it.</summary>
public sealed class UIHint : UIPlayComponent, IPointerEnterHandler, IPointerExitHandler, UIToolTip.IToolTipTarget
{
    public string Title = "";
    public string Text = "";
    public Sprite? Icon;

    /// <summary>Speaks for itself, in place of these.</summary>
    public UIToolTip.IToolTipTarget? Item;

    public UIToolTip.ToolTipData GetToolTipData() => Item?.GetToolTipData() ?? new(Title, Text, Icon);

    public void OnPointerEnter(PointerEvent pointer) => PlayUI?.ToggleToolTip(this, Transform, true);
    public void OnPointerExit(PointerEvent pointer) => PlayUI?.ToggleToolTip(this, Transform, false);

    protected override void OnDisable() => PlayUI?.ToggleToolTip(this, Transform, false);
}
