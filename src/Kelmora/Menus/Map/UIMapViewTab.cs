using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>A list of the map view. Its news show on the button of a view.</summary>
public class UIMapViewTab : UITab
{
    /// <summary>A <see cref="Hud.UIPlay.ViewModes"/>.</summary>
    public int ViewMode;
}
