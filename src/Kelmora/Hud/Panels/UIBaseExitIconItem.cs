namespace Kelmora.Hud;

/// <summary>Stands over a way out of a base.</summary>
public sealed class UIBaseExitIconItem : Component
{
    private UIBaseExitIcons? _exitUI;

    public UIBaseExitIcons? ExitUI => _exitUI ??= GetAbove<UIBaseExitIcons>();

    public void SelectItem() => ExitUI?.SelectExitItem(this);
}
