using Kelmora.Mathematics;

namespace Kelmora.Zombies;

public partial class ZombieObstructions
{
    /// <summary>One line of points, or the outline that they enclose.</summary>
    public struct Obstruction
    {
        public static readonly Obstruction Invalid = new() { ObstructionId = -1 };

        /// <summary>The cells from its minimum to minimum plus size, both among them.</summary>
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

        /// <summary>From this point to the next one; -1 for none.</summary>
        public int EdgeId;

        /// <summary>From 0 to 1 along the edge.</summary>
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
