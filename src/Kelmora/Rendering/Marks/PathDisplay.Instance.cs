namespace Kelmora.Rendering;

public partial class PathDisplay
{
    /// <summary>One way that is shown. After moving its ends, say so by <see cref="MarkInstanceDirty"/>.</summary>
    public sealed class Instance
    {
        public Vector3 Source;
        public Vector3 Destination;

        /// <summary>Half that of the ribbon.</summary>
        public float Width;

        public List<Vector3>? Path { get; internal set; }

        /// <summary>The frame in which the way was found.</summary>
        public int PathGenFrame { get; internal set; }

        /// <summary>An end has moved since the way was found.</summary>
        internal bool HasMoved;
    }

    /// <summary>A way whose ends follow others.</summary>
    private readonly record struct TrackingInstance(Instance Instance, IEntityPosition Source, Transform Destination);

    /// <summary>A place on a way.</summary>
    public readonly record struct PathPoint(Instance? Instance, int Index = 0, float Interpolation = 0)
    {
        [MemberNotNullWhen(true, nameof(Instance))]
        public bool IsValid => Instance is not null;

        public Vector3 Point0 => Instance!.Path![Index];
        public Vector3 Point1 => Instance!.Path![Index + 1];
        public Vector3 Position => Vector3.Lerp(Point0, Point1, Scalar.Clamp01(Interpolation));
    }
}
