/*
 * Finds the point of a soft-bordered polygon nearest to a position, as an edge index with a place
 * along the edge and a depth across the border. The edges are tried first through
 * TryProjectOnEdge, then the corners of both outlines, and both passes share one squared distance
 * that closer hits lower. A position inside the border projects onto itself, at a distance of
 * about 0. The depth matters beyond this search, because the signed distances take their sign from
 * it.
 */
using Kelmora.Foundation;

namespace Kelmora.Mathematics;

partial class PolygonGradient2D
{
    /// <summary>The surface point nearest to a world position, in polygon space.</summary>
    public SurfacePoint GetNearest(Vector3 pos, bool modulateByRadius = false) =>
        GetNearest_Local(Nodes, ToLocal(pos), modulateByRadius);

    public SurfacePoint GetNearest_Local(Vector2 lpos, bool modulateByRadius = false) =>
        GetNearest_Local(Nodes, lpos, modulateByRadius);

    public static SurfacePoint GetNearest_Local(Node[] nodes, Vector2 lpos, bool modulateByRadius = false)
    {
        var nearestDst2 = float.MaxValue;
        return GetNearest_Local(nodes, lpos, ref nearestDst2, modulateByRadius);
    }

    /// <summary>
    /// Finds the nearest point if it is closer than a squared distance, which is lowered to the point's own.
    /// </summary>
    /// <param name="modulateByRadius">Has no effect, because the corners of this kind of polygon have no
    /// radius.</param>
    public static SurfacePoint GetNearest_Local(Node[] nodes, Vector2 lpos, ref float nearestDst2, bool modulateByRadius = false)
    {
        // Stays invalid when there are no nodes or nothing is near enough, and nearestDst2 then
        // keeps its value.
        SurfacePoint nearest = default;
        for (var i = 0; i < nodes.Length; i++)
        {
            if (TryProjectOnEdge(nodes, i, lpos, out var candidate))
                CheckNearest(candidate, lpos, ref nearest, ref nearestDst2);
        }

        var nearCorner = false;
        for (var i = 0; i < nodes.Length; i++)
        {
            ref readonly var node = ref nodes[i];
            // This compares a squared length, so a border narrower than 0.00001 counts as none.
            var isSharp = node.Delta.LengthSquared() < 1e-10f;
            var dst2 = Vector2.DistanceSquared(node.Position, lpos);
            if (dst2 < nearestDst2)
            {
                nearestDst2 = dst2;
                nearest = new SurfacePoint(nodes, i, 0, 0);
                nearCorner |= isSharp;
            }

            if (isSharp)
                continue;
            dst2 = Vector2.DistanceSquared(node.EndPoint, lpos);
            if (dst2 < nearestDst2)
            {
                nearestDst2 = dst2;
                nearest = new SurfacePoint(nodes, i, 0, 1);
            }
        }

        // Both outlines meet at a corner without a border, so the distance cannot tell depth 0
        // from 1; the side of the corner decides instead.
        if (nearCorner)
            nearest = nearest with { InterpolationY = IsOutsideCorner(nodes, nearest.Index, lpos) ? 1 : 0 };
        return nearest;
    }

    private static bool TryProjectOnEdge(Node[] nodes, int i, Vector2 lpos, out SurfacePoint point)
    {
        point = default;
        var a = nodes[i];
        var b = nodes[(i + 1) % nodes.Length];
        Vector2 innerEdge = a.Position - b.Position, outerEdge = a.EndPoint - b.EndPoint;

        var inner = (a.Position - lpos).Cross(innerEdge);
        if (inner >= 0)
        {
            var t = GetLerp(a.Position, b.Position, lpos);
            point = new SurfacePoint(nodes, i, t, 0);
            // Both ends are left to the corner pass, and the NaN from two coincident nodes fails
            // here too.
            return t is > 0 and < 1;
        }

        var outer = (a.EndPoint - lpos).Cross(outerEdge);
        if (outer <= 0)
        {
            var t = GetLerp(a.EndPoint, b.EndPoint, lpos);
            point = new SurfacePoint(nodes, i, t, 1);
            return t is > 0 and < 1;
        }

        // Between the edges: the depth v at which the line between both outlines runs through the point
        // solves inner (1 - v)^2 + 2 middle v (1 - v) + outer v^2 = 0.
        var middle = 0.5f * ((a.Position - lpos).Cross(outerEdge) + (a.EndPoint - lpos).Cross(innerEdge));
        // Here inner < 0 < outer, so the root is real and larger than |middle|, and the divisor
        // stays below 0. With inner -1, outer 2 and middle -0.5, v = -1 / (-0.5 - 1.5) = 0.5.
        var v = inner / (inner - middle - MathF.Sqrt(middle * middle - inner * outer));
        if (!(v is >= 0 and <= 1))
            return false;

        var from = a.Position + a.Delta * v;
        var along = b.Position + b.Delta * v - from;
        // Dividing by the larger component keeps the divisor away from 0 when the line is parallel
        // to an axis.
        var u = Math.Abs(along.X) >= Math.Abs(along.Y)
            ? (lpos.X - from.X) / along.X
            : (lpos.Y - from.Y) / along.Y;
        point = new SurfacePoint(nodes, i, u, v);
        return u is >= 0 and <= 1;
    }

    /// <summary>
    /// Expects the node order of the default square, where outside is left of an edge. At a convex
    /// corner, left of either edge is enough; at a reflex one, the point must be left of both.
    /// </summary>
    private static bool IsOutsideCorner(Node[] nodes, int k, Vector2 lpos)
    {
        var count = nodes.Length;
        var corner = nodes[k].Position;
        var arriving = corner - nodes[(k + count - 1) % count].Position;
        var leaving = nodes[(k + 1) % count].Position - corner;
        var leftOfArriving = arriving.Cross(lpos - corner) > 0;
        var leftOfLeaving = leaving.Cross(lpos - corner) > 0;
        var isReflex = arriving.Cross(leaving) > 0;
        return isReflex ? leftOfArriving && leftOfLeaving : leftOfArriving || leftOfLeaving;
    }

    /// <summary>
    /// The result is not clamped: p0 (0, 0), p1 (4, 0) and pos (1, 3) give 4 / 16 = 0.25.
    /// </summary>
    private static float GetLerp(Vector2 p0, Vector2 p1, Vector2 pos) =>
        Vector2.Dot(p1 - p0, pos - p0) / Vector2.DistanceSquared(p0, p1);

    // Of two equally near points, the later one is kept.
    private static void CheckNearest(in SurfacePoint pnt, Vector2 lpos, ref SurfacePoint nearest, ref float nearestDst2)
    {
        var dst2 = Vector2.DistanceSquared(pnt.GetPositionLocal(), lpos);
        if (dst2 > nearestDst2)
            return;
        nearest = pnt;
        nearestDst2 = dst2;
    }
}
