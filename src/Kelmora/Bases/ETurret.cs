namespace Kelmora.Bases;

/// <summary>A turret: two equal ones fuse into a stronger one.</summary>
[StandIn]
public class ETurret : EBuilding, IEntityTyped
{
    public TurretType? Type;

    /// <summary>The level within its kind.</summary>
    public int Level;

    EntityType? IEntityTyped.Type => Type;

    public int GlobalLevel => Level + (Type?.BaseLevel ?? 0);
}
