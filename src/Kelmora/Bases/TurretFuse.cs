namespace Kelmora.Bases;

/// <summary>Brings turrets into slots, and fuses equal ones.</summary>
[StandIn]
public class TurretFuse : Component
{
    /// <summary>What is to happen to a turret, and what came of it.</summary>
    public struct TurretLevelMeta
    {
        public Modes Mode;
        public ETurret? Source;
        public ETurret? Target;
        public ESlotBase? Slot;
    }

    public enum Modes
    {
        None = 0,
        MutateExternal = 4,
    }

    /// <summary>A free slot in a base that accepts the turret.</summary>
    public virtual ESlotBase? FindSlotFor(ETurret turret, World world, ETurret? source) => null;

    public virtual MonoEntity? FulfilContract(TurretLevelMeta contract) => null;

    public virtual ETurret? FuseTurrets(ETurret source, ETurret other) => null;
}
