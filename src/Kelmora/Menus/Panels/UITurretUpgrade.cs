namespace Kelmora.Menus;

/// <summary>What a turret is worth.</summary>
[StandIn]
public class UITurretUpgrade : UICommandPanel;
