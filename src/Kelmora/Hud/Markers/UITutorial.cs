namespace Kelmora.Hud;

/// <summary>A finger that shows what to press.</summary>
[StandIn]
public class UITutorial : UIPlayComponent;
