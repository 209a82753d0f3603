using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>What is sold for gems.</summary>
[StandIn]
public class UIPremiumStore : UIPageAnimated;
