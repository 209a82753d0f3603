using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>A page of the main menu. While it is open, the other parts of the menu make room.</summary>
public class UIMainMenuPage : UIPageAnimated
{
    private const string RequiredLayout = "HillUp";

    private bool _hasLayout;

    public UIMainMenu? MainMenuUI { get; private set; }

    public override void Activate()
    {
        base.Activate();
        MainMenuUI = GetAbove<UIMainMenu>();
        RequireLayout(true);
    }

    public override void Deactivate()
    {
        RequireLayout(false);
        base.Deactivate();
    }

    private void RequireLayout(bool enable)
    {
        if (enable == _hasLayout)
            return;
        _hasLayout = enable;
        MainMenuUI?.RegisterRequireLayout(RequiredLayout, enable);
    }
}
