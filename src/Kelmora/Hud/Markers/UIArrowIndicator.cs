namespace Kelmora.Hud;

/// <summary>Arrows to what lies outside the view.</summary>
[StandIn]
public class UIArrowIndicator : UIPlayComponent;
