namespace Kelmora.Bases;

public sealed partial class BaseSegmentSystem
{
    /// <summary>A way to walk, corner by corner. Whoever asked for it disposes it.</summary>
    public struct ResolvedPath : IDisposable
    {
        public NativeArray<Point> Points;
        public float Distance;

        /// <summary>Where it was asked to lead; zero without a way.</summary>
        public Vector3 Destination;

        public readonly bool IsValid => Points.IsCreated;

        public void Dispose() => Points.Dispose();

        /// <param name="ObjectId">The fence that is passed at this corner, or -1.</param>
        public readonly record struct Point(Vector3 Position, int ObjectId);
    }
}
