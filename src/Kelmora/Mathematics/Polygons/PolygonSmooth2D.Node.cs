using System.Runtime.InteropServices;

namespace Kelmora.Mathematics;

partial class PolygonSmooth2D
{
    /// <summary>
    /// A corner, as a circle. A positive radius rounds a convex corner, a negative one a concave corner, and 0 leaves
    /// it sharp. It consists of seven floats, so that worker jobs can copy it as a block.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    public record struct Node(Vector2 Position, float Radius = 0)
    {
        public Cache CacheData;

        /// <summary>Where the outline that comes from the previous node touches the circle.</summary>
        public readonly Vector2 BeginPoint => Position + CacheData.BeginDir * Radius;

        /// <summary>Where the outline that leads to the next node touches the circle.</summary>
        public readonly Vector2 EndPoint => Position + CacheData.EndDir * Radius;

        /// <summary>
        /// Unit directions from the centre to <see cref="BeginPoint"/> and <see cref="EndPoint"/>; zero when the
        /// circles have no tangent.
        /// </summary>
        [StructLayout(LayoutKind.Sequential)]
        public record struct Cache(Vector2 BeginDir, Vector2 EndDir);
    }

    /// <summary>A point on the polygon of node positions.</summary>
    public readonly record struct SurfacePoint(Node[]? Nodes, int Index, float Interpolation)
    {
        [MemberNotNullWhen(true, nameof(Nodes))]
        public bool IsValid => Nodes is not null;

        public Vector2 GetPositionLocal()
        {
            var from = Nodes![Index].Position;
            var to = Nodes[(Index + 1) % Nodes.Length].Position;
            return from + (to - from) * Math.Clamp(Interpolation, 0, 1);
        }
    }
}
