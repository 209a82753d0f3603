using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>Where the player leaves the game for its saves and settings.</summary>
[StandIn]
public class UIMainMenu : UIPageAnimated;
