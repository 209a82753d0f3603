namespace Kelmora.Hud;

/// <summary>Rings where something was pressed.</summary>
[StandIn]
public class UITapIndicator : UIPlayComponent;
