using System.Threading.Tasks;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Menus;
using Kelmora.Rendering;

namespace Kelmora.Gui;

/// <summary>The game's own root: with nothing left to close, the back key opens the main menu, and closes it again.</summary>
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
        // A key has no place: just after a page or a story has gone, it is still for that one.
        if (IsLandCovered || Clock.UnscaledNow - _coveredAt > PointerSystem.SeeingSeconds)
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
        if (IsLandCovered || CinematicManager.Instance is CinematicManagerKv { Overlay.IsLive: true })
            _coveredAt = Clock.UnscaledNow;
        base.OnFrame();
    }
}
