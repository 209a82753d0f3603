namespace Kelmora.Bases;

public partial class TurretFuse
{
    /// <summary>What two fused turrets become, and where.</summary>
    /// <param name="Target">The turret to raise, or the template of the next kind.</param>
    /// <param name="Slot">The slot that receives the result.</param>
    public readonly record struct TurretLevelMeta(TurretLevelMeta.Modes Mode, ETurret? Source, Component? Target, Component? Slot)
    {
        public enum Modes
        {
            None = 0,

            /// <summary>The turret gains a level.</summary>
            Self = 1,

            /// <summary>A turret of the next kind takes its place.</summary>
            Mutate = 2,

            /// <summary>The turret charges the mega turret of its base.</summary>
            Mega = 3,

            /// <summary>A crate with a turret of the next kind goes to another base.</summary>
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

        internal static TurretLevelMeta Refused(Errors error) => new() { Error = error };
    }
}
