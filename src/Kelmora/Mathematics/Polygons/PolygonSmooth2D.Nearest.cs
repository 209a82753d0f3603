/*
 * Finds the nearest point of a rounded polygon, either on its outline of arcs and tangent lines or
 * on the plain polygon through the node positions, and tests whether the latter contains a point.
 * The outline search reads the tangent directions that ComputeNodeExtras stores in the nodes, so
 * that must run after a position or radius changes. The Inner methods work without it. Overloads
 * with nearestDst2 by reference let a caller carry the best distance from one outline to the next.
 */
using Kelmora.Foundation;

namespace Kelmora.Mathematics;

partial class PolygonSmooth2D
{
    /// <summary>The nearest point of the rounded outline, in the world.</summary>
    public Vector3 GetNearest(Vector3 pos) => ToWorld(GetNearest_Local(Nodes, ToLocal(pos)));

    public Vector2 GetNearest_Local(Vector2 lpos) => GetNearest_Local(Nodes, lpos);

    public static Vector2 GetNearest_Local(Node[] nodes, Vector2 lpos)
    {
        var nearestDst2 = float.MaxValue;
        return GetNearest_Local(nodes, lpos, ref nearestDst2);
    }

    /// <summary>
    /// Finds the nearest point if it is closer than a squared distance, which is lowered to the point's own.
    /// </summary>
    public static Vector2 GetNearest_Local(Node[] nodes, Vector2 lpos, ref float nearestDst2)
    {
        // Zero is also the result when nothing is near enough, so a caller with its own limit must
        // check whether nearestDst2 went down.
        Vector2 nearest = default;
        for (var i = 0; i < nodes.Length; i++)
        {
            ref readonly var node = ref nodes[i];
            Vector2 end = node.EndPoint, next = nodes[(i + 1) % nodes.Length].BeginPoint;
            if (node.Radius == 0)
            {
                CheckNearest(node.Position, lpos, ref nearest, ref nearestDst2);
            }
            else if (GetIsNearNodeSurface(node, lpos))
            {
                var onArc = node.Position + (lpos - node.Position).Unit() * Math.Abs(node.Radius);
                CheckNearest(onArc, lpos, ref nearest, ref nearestDst2);
            }
            else
            {
                // Off the arc, the nearest point of it is one of its two ends. A position at the
                // centre comes here too, since it has no direction.
                CheckNearest(node.BeginPoint, lpos, ref nearest, ref nearestDst2);
                CheckNearest(end, lpos, ref nearest, ref nearestDst2);
            }

            var v = Vector2.Dot(lpos - end, next - end) / Vector2.DistanceSquared(end, next);
            if (v is >= 0 and <= 1)
                CheckNearest(end + (next - end) * v, lpos, ref nearest, ref nearestDst2);
        }

        return nearest;
    }

    /// <summary>Whether the circle point nearest to the position lies on the corner's arc.</summary>
    private static bool GetIsNearNodeSurface(in Node node, Vector2 pos)
    {
        Vector2 begin = node.CacheData.BeginDir, end = node.CacheData.EndDir;
        // With a negative radius, the arc lies on the far side of the centre.
        var direction = (pos - node.Position) * MathF.Sign(node.Radius);
        // Both products must have the sign of the arc's turn. A collapsed arc, with begin equal to
        // end, cannot meet that and is left to the caller's checks of the end points.
        float fromBegin = begin.Cross(direction), toEnd = direction.Cross(end);
        var isCounterClockwise = node.Radius < 0 || begin.Cross(end) > 0;
        return isCounterClockwise ? fromBegin > 0 && toEnd > 0 : fromBegin < 0 && toEnd < 0;
    }

    /// <summary>The nearest point on the polygon of node positions.</summary>
    /// <param name="modulateByRadius">Whether distances are divided by the radius there, so that wide corners count as
    /// nearer.</param>
    public SurfacePoint GetNearestInner(Vector3 pos, bool modulateByRadius = false) =>
        GetNearestInner_Local(Nodes, ToLocal(pos), modulateByRadius);

    public SurfacePoint GetNearestInner_Local(Vector2 lpos, bool modulateByRadius = false) =>
        GetNearestInner_Local(Nodes, lpos, modulateByRadius);

    public static SurfacePoint GetNearestInner_Local(Node[] nodes, Vector2 lpos, bool modulateByRadius = false)
    {
        var nearestDst2 = float.MaxValue;
        return GetNearestInner_Local(nodes, lpos, ref nearestDst2, modulateByRadius);
    }

    /// <summary>
    /// With modulateByRadius, nearestDst2 holds a weighted value, so calls that share it must use
    /// the same setting. An invalid point means that nothing beat the limit passed in.
    /// </summary>
    public static SurfacePoint GetNearestInner_Local(Node[] nodes, Vector2 lpos, ref float nearestDst2, bool modulateByRadius = false)
    {
        SurfacePoint nearest = default;
        var count = nodes.Length;
        for (var i = 0; i < count; i++)
        {
            ref readonly var node = ref nodes[i];
            ref readonly var next = ref nodes[(i + 1) % count];
            Vector2 along = next.Position - node.Position, to = lpos - node.Position;
            var nodeDst2 = to.LengthSquared();
            if (modulateByRadius)
            {
                // Outside the corner's sector, the edge that starts at this node is skipped along
                // with the node.
                if (!IsInSector(nodes[(i + count - 1) % count].Position - node.Position, to, along))
                    continue;
                nodeDst2 /= Weight(node.Radius);
            }

            if (nodeDst2 < nearestDst2)
            {
                nearestDst2 = nodeDst2;
                nearest = new SurfacePoint(nodes, i, 0);
            }

            var t = Vector2.Dot(to, along) / along.LengthSquared();
            // The negated test also skips an edge of length 0, where t is NaN.
            if (!(t is >= 0 and <= 1))
                continue;
            var edgeDst2 = (along * t - to).LengthSquared();
            if (modulateByRadius)
                edgeDst2 /= Weight(node.Radius + (next.Radius - node.Radius) * t);
            if (edgeDst2 < nearestDst2)
            {
                nearestDst2 = edgeDst2;
                nearest = new SurfacePoint(nodes, i, t);
            }
        }

        return nearest;

        // The small term avoids a division by 0 at sharp corners. A squared distance of 4 at
        // radius 2 weighs about 1 and beats a squared distance of 1 at radius 0.5, which weighs
        // about 4.
        static float Weight(float radius) => radius * radius + 1e-4f;
    }

    /// <summary>
    /// Tests the sector outside the corner, for the node order of the default square. If it spans
    /// half a turn or more, s3 &gt;= 0 and one negative product is enough; a narrower one needs
    /// both. At the square's first corner, back (0, -2) and along (2, 0) give s3 = 4: to (-1, 1)
    /// passes with s1 = -2, and (1, -1) fails with 2 and 2.
    /// </summary>
    private static bool IsInSector(Vector2 back, Vector2 to, Vector2 along)
    {
        float s1 = back.Cross(to), s2 = to.Cross(along), s3 = back.Cross(along);
        return (s1 < 0 && s2 < 0) || (s3 >= 0 && (s1 < 0 || s2 < 0));
    }

    public bool GetContainsInner(Vector3 pos) => GetContainsInner_Local(Nodes, ToLocal(pos));
    public bool GetContainsInner_Local(Vector2 lpos) => GetContainsInner_Local(Nodes, lpos);

    /// <summary>Whether the point lies in the plain polygon of node positions.</summary>
    public static bool GetContainsInner_Local(Node[] nodes, Vector2 lpos)
    {
        // An odd number of crossings means inside, so a part that the polygon covers twice counts
        // as outside.
        var isInside = false;
        for (var i = 0; i < nodes.Length; i++)
            isInside ^= CrossesPointsRight(nodes[i].Position - lpos, nodes[(i + 1) % nodes.Length].Position - lpos);
        return isInside;
    }
}
