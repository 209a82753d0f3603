namespace Kelmora.Bases;

/// <summary>The one turret that crowns a base.</summary>
[StandIn]
public class ETurretMega : ETurret
{
    public void LevelUp() => SetSelfLevel(SelfLevel + 1);
}
