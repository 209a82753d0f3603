namespace Kelmora.Bases;

/// <summary>A kind of turret.</summary>
[StandIn]
public class TurretType : EntityType
{
    /// <summary>Where the kind stands on the scale that all turrets share.</summary>
    public int BaseLevel;
}
