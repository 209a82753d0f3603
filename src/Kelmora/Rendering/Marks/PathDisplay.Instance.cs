namespace Kelmora.Rendering;

public partial class PathDisplay
{
    /// <summary>One path that is shown. After changing its ends, call <see cref="MarkInstanceDirty"/>.</summary>
    public sealed class Instance
    {
        public Vector3 Source;
        public Vector3 Destination;

        /// <summary>Half the width of the ribbon, in metres.</summary>
        public float Width;

        public List<Vector3>? Path { get; internal set; }

        /// <summary>The frame in which the path was found.</summary>
        public int PathGenFrame { get; internal set; }

        /// <summary>True when an end has moved since the path was found.</summary>
        internal bool HasMoved;

        /// <summary>The place nearest to a destination that the squad's vehicle can reach.</summary>
        internal (Vector3 For, Vector3 Place) Stop;
    }

    /// <summary>A path whose ends follow two objects.</summary>
    private readonly record struct TrackingInstance(Instance Instance, IEntityPosition Source, Transform Destination);

    /// <summary>A place on a path.</summary>
    public readonly record struct PathPoint(Instance? Instance, int Index = 0, float Interpolation = 0)
    {
        [MemberNotNullWhen(true, nameof(Instance))]
        public bool IsValid => Instance is not null;

        public Vector3 Point0 => Instance!.Path![Index];
        public Vector3 Point1 => Instance!.Path![Index + 1];
        public Vector3 Position => Vector3.Lerp(Point0, Point1, Scalar.Clamp01(Interpolation));
    }
}
