using System.Threading.Tasks;
using Kelmora.Engine.Devices;
using Kelmora.Foundation;
using Kelmora.Menus;

namespace Kelmora.Gui;

/// <summary>The game's own root: with nothing left to close, the back key opens the main menu, and closes it again.</summary>
public sealed class GUIRootKv : GUIRoot
{
    // Somebody who has read a page through reaches for the key as it goes. Once it has faded he sees what he presses.
    private const double GoneSeconds = 0.5;

    // Whoever closed it himself means the next press for what is there now.
    private const double ClosingSeconds = 0.5;

    public CrossSceneReference<UIMainMenu>? MainMenuUI;

    public UILateGuard? Guard;

    private double coveredAt = double.MinValue;
    private double heldAt = double.MinValue;
    private bool wasCovered;

    private bool WentByItself => !IsLandCovered && coveredAt - heldAt > ClosingSeconds;

    public override bool SendBack()
    {
        var isMeantForPage = WentByItself && Clock.UnscaledNow - coveredAt < GoneSeconds;
        coveredAt = double.MinValue;
        if (SendBackToSubManagers() || SendBackToActive())
            return true;
        if (MainMenuUI is not { IsValid: true })
            return false;
        if (!isMeantForPage)
            ToggleMenu().Forget();
        return true;
    }

    /// <summary>On one of its pages.</summary>
    public async ValueTask OpenMenu<T>() where T : UIMainMenuPage
    {
        if (MainMenuUI is not { } reference || await reference is not { } menu)
            return;
        menu.NavigateToSelf();
        menu.SceneObject.GetBelow<T>(includeOff: true)?.NavigateToSelf();
    }

    public async ValueTask ToggleMenu()
    {
        if (MainMenuUI is not { } reference || await reference is not { } menu)
            return;
        if (menu.IsActive)
            menu.NavigateBack();
        else
            menu.NavigateToSelf();
    }

    protected override void OnFrame()
    {
        if (wasCovered && WentByItself)
            Guard?.Keep(InputState.Screen);
        wasCovered = IsLandCovered;
        if (wasCovered)
        {
            coveredAt = Clock.UnscaledNow;
            if (InputState.AnyHeld || InputState.Touches.Length > 0)
                heldAt = coveredAt;
        }
        base.OnFrame();
    }
}
