using System.Threading.Tasks;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Menus;
using Kelmora.Rendering;

namespace Kelmora.Gui;

/// <summary>
/// The root of the game's interface. With nothing left to close, the back key opens and closes the main menu.
/// </summary>
public sealed class GUIRootKv : GUIRoot
{
    public CrossSceneReference<UIMainMenu>? MainMenuUI;

    private double _coveredAt = double.MinValue;

    public override bool SendBack()
    {
        if (SendBackToSubManagers() || SendBackToActive())
            return true;
        if (MainMenuUI is not { IsValid: true })
            return false;
        // Just after a page or a story has closed, the player probably pressed the key to close that.
        if (IsLandCovered || Clock.UnscaledNow - _coveredAt > PointerSystem.SeeingSeconds)
            ToggleMenu().Forget();
        return true;
    }

    /// <summary>Opens the main menu on one of its pages.</summary>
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
        if (IsLandCovered || CinematicManagerKv.IsFading)
            _coveredAt = Clock.UnscaledNow;
        base.OnFrame();
    }
}
