namespace Kelmora.Hud;

/// <summary>An icon over an exit of a base.</summary>
public sealed class UIBaseExitIconItem : Component
{
    private UIBaseExitIcons? _exitUI;

    public UIBaseExitIcons? ExitUI => _exitUI ??= GetAbove<UIBaseExitIcons>();

    public void SelectItem() => ExitUI?.SelectExitItem(this);
}
