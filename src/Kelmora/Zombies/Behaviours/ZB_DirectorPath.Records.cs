namespace Kelmora.Zombies;

public partial class ZB_DirectorPath
{
    /// <summary>Where a zombie is on the roads.</summary>
    public record struct PackedWalker(short SegmentI, short PointI)
    {
        public static readonly PackedWalker Invalid = new(-1, -1);
    }

    [Flags]
    public enum SegmentFlags : short
    {
        None = 0,
    }

    public struct SegmentMeta
    {
        public SegmentFlags Flags;

        /// <summary>How many fences cross the segment.</summary>
        public short ObstrCount;
    }
}
