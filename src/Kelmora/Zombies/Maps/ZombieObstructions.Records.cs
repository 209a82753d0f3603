using Kelmora.Mathematics;

namespace Kelmora.Zombies;

public partial class ZombieObstructions
{
    /// <summary>One line of points, or the outline that they enclose.</summary>
    public struct Obstruction
    {
        public static readonly Obstruction Invalid = new() { ObstructionId = -1 };

        /// <summary>The cells that the points span, from the minimum to the minimum plus the size, both included.</summary>
        public RectInt Range;

        public IndexRange Points;
        public bool IsClosedPolygon;
        public int ObstructionId;
    }

    /// <summary>A place on an obstruction.</summary>
    public struct ObstructionHit
    {
        public float Distance;
        public int ObstructionId;

        /// <summary>The edge that begins at the point with this index; -1 for no hit.</summary>
        public int EdgeId;

        /// <summary>The place along the edge, from 0 to 1.</summary>
        public float Interpolation;

        public Vector2 Position;

        public readonly bool IsValid => EdgeId >= 0;

        /// <summary>The edge from its first point to its second.</summary>
        public readonly Vector2 GetDelta(ZombieObstructions obstructions)
        {
            var points = obstructions.GetObstructionPoints(ObstructionId, out _);
            return points[(EdgeId + 1) % points.Length] - points[EdgeId];
        }
    }
}
