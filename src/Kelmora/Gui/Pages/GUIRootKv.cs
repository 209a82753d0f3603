using System.Threading.Tasks;
using Kelmora.Foundation;
using Kelmora.Menus;

namespace Kelmora.Gui;

/// <summary>The game's own root: with nothing left to close, the back key opens the main menu, and closes it again.</summary>
public sealed class GUIRootKv : GUIRoot
{
    // Somebody who has read a page through reaches for the key as it goes.
    private const double GoneSeconds = 0.6;

    public CrossSceneReference<UIMainMenu>? MainMenuUI;

    private double coveredAt = double.MinValue;

    /// <summary>What has just gone by itself is what the player wanted to close.</summary>
    private bool IsJustUncovered => !IsLandCovered && Clock.UnscaledNow - coveredAt < GoneSeconds;

    public override bool SendBack()
    {
        var isMeantForPage = IsJustUncovered;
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
        if (IsLandCovered)
            coveredAt = Clock.UnscaledNow;
        base.OnFrame();
    }
}
