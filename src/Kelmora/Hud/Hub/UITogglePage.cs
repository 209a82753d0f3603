using System.Threading.Tasks;
using Kelmora.Foundation;
using Kelmora.Gui;

namespace Kelmora.Hud;

/// <summary>Opens a page, which may lie in another scene.</summary>
public sealed class UITogglePage : Component
{
    public CrossSceneReference<UIPage>? TargetUI;

    /// <summary>True to close the page if it is open.</summary>
    public bool ToggleIfActive;

    /// <summary>True to close the page with this button first.</summary>
    public bool HideContainerPage = true;

    public void ShowTargetUI() => Open().Forget();

    private async ValueTask Open()
    {
        if (HideContainerPage)
            GetAbove<UIPage>()?.SendBack();
        if (TargetUI is not { } reference || await reference is not { } page)
            return;
        if (!page.IsActive)
            page.NavigateToSelf();
        else if (ToggleIfActive)
            page.ToggleSelf();
    }
}
