namespace Kelmora.Bases;

public sealed partial class BaseSegmentSystem
{
    /// <summary>A path to walk, corner by corner. The caller has to dispose it.</summary>
    public struct ResolvedPath : IDisposable
    {
        public NativeArray<Point> Points;
        public float Distance;

        /// <summary>The goal that the caller asked for; zero when there is no path.</summary>
        public Vector3 Destination;

        public readonly bool IsValid => Points.IsCreated;

        public void Dispose() => Points.Dispose();

        /// <param name="ObjectId">The id of the fence that is passed at this corner, or -1.</param>
        public readonly record struct Point(Vector3 Position, int ObjectId);
    }
}
