namespace Kelmora.Bases;

public sealed partial class BaseSegmentSystem
{
    /// <summary>Follows a unit along a path, and can look ahead. The walker owns its path.</summary>
    public struct PathWalker(ResolvedPath path) : IDisposable
    {
        private const float CornerRangeSqr = 0.1f * 0.1f;

        public ResolvedPath Path = path;

        /// <summary>The index of the corner at which the present stretch of the path begins.</summary>
        public int Iterator;

        /// <summary>The part of the present stretch that is done, 0 to 1.</summary>
        public float Interpolation;

        public readonly bool IsValid => Path.IsValid;
        public readonly bool IsAtEnd => Iterator >= Path.Points.Length - 1;
        public readonly Vector3 Destination => Path.Destination;
        public readonly Vector3 Position => GetPosition(Iterator, Interpolation);

        /// <summary>Moves the walker along the path to the place where a unit stands.</summary>
        public void Resolve(Vector3 position)
        {
            while (!IsAtEnd && Vector3.DistanceSquared(Path.Points[Iterator + 1].Position, position) < CornerRangeSqr)
                Iterator++;
            if (IsAtEnd)
                return;
            var (from, to) = (Path.Points[Iterator].Position, Path.Points[Iterator + 1].Position);
            var (x, z) = (to.X - from.X, to.Z - from.Z);
            var length = x * x + z * z;
            Interpolation = length > 0 ? ((position.X - from.X) * x + (position.Z - from.Z) * z) / length : 1;
        }

        /// <summary>Moves the walker along the path by a distance. False when the path ends before.</summary>
        public bool Advance(float distance) => Advance(distance, ref Iterator, ref Interpolation);

        /// <summary>The place that lies a distance ahead on the path. The walker doesn't move.</summary>
        public readonly Vector3 GetPositionIn(float distance)
        {
            var (iterator, interpolation) = (Iterator, Interpolation);
            Advance(distance, ref iterator, ref interpolation);
            return GetPosition(iterator, interpolation);
        }

        public void Dispose() => Path.Dispose();

        private readonly bool Advance(float distance, ref int iterator, ref float interpolation)
        {
            while (iterator < Path.Points.Length - 1)
            {
                var length = Vector3.Distance(Path.Points[iterator].Position, Path.Points[iterator + 1].Position);
                var rest = length * (1 - interpolation);
                if (distance <= rest && length > 0)
                {
                    interpolation += distance / length;
                    return true;
                }
                iterator++;
                interpolation = 0;
                distance -= rest;
            }
            return false;
        }

        private readonly Vector3 GetPosition(int iterator, float interpolation) => iterator >= Path.Points.Length - 1
            ? Path.Points[Path.Points.Length - 1].Position
            : Vector3.Lerp(Path.Points[iterator].Position, Path.Points[iterator + 1].Position, interpolation);
    }
}
