namespace Kelmora.Zombies;

public partial class ZTargetSystem
{
    /// <summary>The kinds of target. Combined, they say which of them a zombie looks for.</summary>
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
        /// <summary>The data of a new target, and of one that is gone. It lies where no zombie looks.</summary>
        public static readonly TargetData Invalid = new() { Location = new Vector3(-100, 0, -100) };

        public TargetTypes Type;

        /// <summary>The base that the target belongs to; -1 for none.</summary>
        public int SegmentId;

        public Vector3 Location;
    }

    public struct TargetStateData
    {
        /// <summary>The damage of this step that has not been delivered yet.</summary>
        public int Damage;
    }
}
