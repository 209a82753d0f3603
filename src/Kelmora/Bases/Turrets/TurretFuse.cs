namespace Kelmora.Bases;

/// <summary>Decides what two equal turrets become, and shows it.</summary>
[StandIn]
public class TurretFuse : Component
{
    public ECrate? CrateTemplate;

    /// <summary>What a turret is to become, and where.</summary>
    public readonly record struct TurretLevelMeta(TurretLevelMeta.Modes Mode, ETurret? Source, Component? Target, Component? Slot)
    {
        public enum Modes
        {
            None = 0,

            /// <summary>It gains a level of its kind.</summary>
            Self = 1,

            /// <summary>A turret of the next kind takes its place.</summary>
            Mutate = 2,

            /// <summary>It charges the mega turret of its base.</summary>
            Mega = 3,

            /// <summary>A crate with a turret of the next kind comes to another base.</summary>
            MutateExternal = 4,
        }

        public enum Errors
        {
            None = 0,
            NoRoom = 1,
            RequireLevel = 2,
            Unknown = 3,
        }

        public Errors Error { get; init; }
        public bool IsValid => Mode != Modes.None;
    }

    /// <summary>A free slot in a base that accepts the turret.</summary>
    public static ESlotBase? FindSlotFor(ETurret turret, World? world, ETurret? source = null) => null;

    public virtual MonoEntity? FulfilContract(TurretLevelMeta contract) => null;

    public virtual ETurret? FuseTurrets(ETurret source, ETurret other) => null;
}
