namespace Kelmora.Bases;

/// <summary>The one turret that crowns a base.</summary>
public class ETurretMega : ETurret;
