using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>The game of lines at the switchboard.</summary>
[StandIn]
public class UIHackMinigame : UIPageAnimated
{
    /// <summary>Gets the score of every game.</summary>
    [NotAuthored] public Action<int>? OnResult;
}
