using Kelmora.Foundation;

namespace Kelmora.Mathematics;

partial class PolygonSmooth2D
{
    /// <summary>Computes where the outline touches the circle of each corner, and stores that in the nodes.</summary>
    public static void ComputeNodeExtras(Node[] nodes)
    {
        var count = nodes.Length;
        for (var i = 0; i < count; i++)
        {
            ref readonly var a = ref nodes[i];
            ref var b = ref nodes[(i + 1) % count];
            ref readonly var c = ref nodes[(i + 2) % count];
            var begin = GetNodeRadiusDirection(a, b, GetNodeRadiusAngle(a, b));
            var end = GetNodeRadiusDirection(b, c, GetNodeRadiusAngle(b, c));

            // An arc that would run the wrong way round shrinks to one point.
            var turn = begin.Cross(end);
            var collapses = b.Radius >= 0 ? turn > 0 && Vector2.Dot(begin, end) < 0 : turn < 0;
            if (collapses)
                begin = end = ((begin + end) * 0.5f).Unit();
            b.CacheData = new Node.Cache(begin, end);
        }
    }

    public override bool GetContains(Vector3 pos) => GetContains_Local(Nodes, ToLocal(pos));
    public override bool GetContains_Local(Vector2 lpos) => GetContains_Local(Nodes, lpos);

    /// <summary>
    /// Whether a point is inside the outline. Arcs count as straight lines, but the whole circle of a corner counts as
    /// inside, or with a negative radius as outside.
    /// </summary>
    public static bool GetContains_Local(Node[] nodes, Vector2 lpos)
    {
        var isInside = false;
        for (var i = 0; i < nodes.Length; i++)
        {
            ref readonly var node = ref nodes[i];
            if (node.Radius != 0 && Vector2.DistanceSquared(node.Position, lpos) < node.Radius * node.Radius)
                return node.Radius > 0;
            Vector2 begin = node.BeginPoint - lpos, end = node.EndPoint - lpos;
            var next = nodes[(i + 1) % nodes.Length].BeginPoint - lpos;
            isInside ^= CrossesPointsRight(begin, end) ^ CrossesPointsRight(end, next);
        }

        return isInside;
    }

    /// <summary>Finds where the outline crosses the line at a given y, and inserts each x into a sorted list.</summary>
    public void GetIntersectionsY_Local(float lposY, List<float> intersections) =>
        GetIntersectionsY_Local(Nodes, lposY, intersections);

    public static void GetIntersectionsY_Local(Node[] nodes, float lposY, List<float> intersections)
    {
        for (var i = 0; i < nodes.Length; i++)
        {
            var end = nodes[i].EndPoint;
            InsertCrossing(nodes[i].BeginPoint, end, lposY, intersections);
            InsertCrossing(end, nodes[(i + 1) % nodes.Length].BeginPoint, lposY, intersections);
        }
    }

    private static void InsertCrossing(Vector2 from, Vector2 to, float y, List<float> intersections)
    {
        if (from.Y - y < 0 == to.Y - y < 0)
            return;
        var t = Math.Clamp((y - from.Y) / (to.Y - from.Y), 0, 1);
        intersections.SortedInsert(from.X + (to.X - from.X) * t);
    }

    // The result is not a number when one circle contains the other.
    private static float GetNodeRadiusAngle(in Node a, in Node b) =>
        MathF.Asin((a.Radius - b.Radius) / Vector2.Distance(a.Position, b.Position));

    private static Vector2 GetNodeRadiusDirection(in Node a, in Node b, float angle)
    {
        if (float.IsNaN(angle))
            return default;
        var along = (b.Position - a.Position).Unit();
        return along * MathF.Sin(angle) + along.Normal() * MathF.Cos(angle);
    }
}
