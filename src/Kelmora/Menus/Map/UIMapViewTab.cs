using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>A tab of the map. Its notifications are shown on the button of a view.</summary>
public class UIMapViewTab : UITab
{
    /// <summary>The <see cref="Hud.UIPlay.ViewModes"/> of the view whose button shows the notifications.</summary>
    public int ViewMode;
}
