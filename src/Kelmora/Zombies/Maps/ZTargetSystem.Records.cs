namespace Kelmora.Zombies;

public partial class ZTargetSystem
{
    /// <summary>What a target is; together they say whom a zombie looks for.</summary>
    [Flags]
    public enum TargetTypes : byte
    {
        None = 0,
        Player = 1,
        Fence = 2,
        Activator = 4,
        Building = 8,
        All = 255,
    }

    /// <summary>What zombies know of a target.</summary>
    public struct TargetData
    {
        /// <summary>Where nobody looks: a fresh target, and one that is gone.</summary>
        public static readonly TargetData Invalid = new() { Location = new Vector3(-100, 0, -100) };

        public TargetTypes Type;

        /// <summary>The base that it belongs to; -1 for none.</summary>
        public int SegmentId;

        public Vector3 Location;
    }

    public struct TargetStateData
    {
        /// <summary>Of this step, not yet delivered.</summary>
        public int Damage;
    }
}
