namespace Kelmora.Mathematics;

partial struct SplineBaseNative
{
    /// <param name="Distance">The distance from the previous point; 0 for the first point of a segment.</param>
    public record struct Point(Vector3 Position, Vector3 Direction, float Distance);

    /// <summary>A link of the spline.</summary>
    public struct Segment
    {
        public int FromNodeId;
        public int ToNodeId;
        public IndexRange Points;
        public float Distance;

        /// <summary>The segments that leave the end node; none at the end of a path.</summary>
        public IndexRange NextSegments;
    }

    /// <summary>A place on the sampled spline, as plain indices.</summary>
    /// <param name="PointI">The number of the point within its segment.</param>
    /// <param name="Lerp">The place between this point (0) and the next (1).</param>
    public record struct Walker(int SegmentI, int PointI, float Lerp = 0)
    {
        public static readonly Walker Invalid = new(-1, -1);

        public readonly bool IsValid => SegmentI >= 0;
    }
}
