using System.Runtime.InteropServices;

namespace Kelmora.Mathematics;

partial class PolygonSmooth2D
{
    /// <summary>
    /// A corner circle. A positive radius rounds a convex corner, a negative one makes a fillet,
    /// 0 is sharp. Seven plain floats, so that worker jobs can copy it as a block.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    public record struct Node(Vector2 Position, float Radius = 0)
    {
        public Cache CacheData;

        /// <summary>Where the tangent from the previous node arrives.</summary>
        public readonly Vector2 BeginPoint => Position + CacheData.BeginDir * Radius;

        /// <summary>Where the tangent to the next node leaves.</summary>
        public readonly Vector2 EndPoint => Position + CacheData.EndDir * Radius;

        /// <summary>Unit directions from the centre to both tangent points, zero when there is no tangent.</summary>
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
            Vector2 from = Nodes![Index].Position;
            Vector2 to = Nodes[(Index + 1) % Nodes.Length].Position;
            return from + (to - from) * Math.Clamp(Interpolation, 0, 1);
        }
    }
}
