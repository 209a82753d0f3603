namespace Kelmora.Bases;

/// <summary>The one turret that crowns a base.</summary>
[StandIn]
public class ETurretMega : ETurret;
