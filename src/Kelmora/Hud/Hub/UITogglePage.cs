using System.Threading.Tasks;
using Kelmora.Foundation;
using Kelmora.Gui;

namespace Kelmora.Hud;

/// <summary>Opens a page, whatever scene it lies in.</summary>
public sealed class UITogglePage : Component
{
    public CrossSceneReference<UIPage>? TargetUI;

    /// <summary>Closes the page if it is open.</summary>
    public bool ToggleIfActive;

    /// <summary>The page with the button goes back first.</summary>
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
