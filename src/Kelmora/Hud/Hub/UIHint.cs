using Kelmora.Engine.Interface;

namespace Kelmora.Hud;

/// <summary>Says what a button without words is for, while the pointer rests on it.</summary>
public sealed class UIHint : UIPlayComponent, IPointerEnterHandler, IPointerExitHandler, UIToolTip.IToolTipTarget
{
    public string Title = "";
    public string Text = "";
    public Sprite? Icon;

    public UIToolTip.ToolTipData GetToolTipData() => new(Title, Text, Icon);

    public void OnPointerEnter(PointerEvent pointer) => PlayUI?.ToggleToolTip(this, Transform, true);
    public void OnPointerExit(PointerEvent pointer) => PlayUI?.ToggleToolTip(this, Transform, false);

    protected override void OnDisable() => PlayUI?.ToggleToolTip(this, Transform, false);
}
