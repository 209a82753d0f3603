using Kelmora.Foundation;

namespace Kelmora.Mathematics;

partial class SplineBase
{
    /// <summary>Links that bend less than this, in radians, count as straight.</summary>
    private const double StraightAngle = 0.001;

    private const double RoundingAngle = 1e-4;
    private const double WidestCircle = 1e7;

    /// <summary>
    /// Computes the lengths and shapes of all links. The arrays stay the same when nothing has changed.
    /// </summary>
    public void UpdateCacheValues()
    {
        foreach (ref var node in Nodes.AsSpan())
        {
            node.NextNodes ??= [];
            // Arcs lie on the ground, so their directions have to be horizontal.
            if (InterpolationMode is InterpolationModes.Circular or InterpolationModes.Rounded)
                node.Direction = node.Direction.XZ().Unit().Y(0);
        }

        List<float> cacheValues = [];
        List<LinkCache> linkCaches = [];
        for (var n1 = 0; n1 < Nodes.Length; n1++)
        {
            Nodes[n1].LinkI = linkCaches.Count;
            for (var nn = 0; nn < Nodes[n1].NextNodes.Length; nn++)
                BakeValues(n1, nn, cacheValues, linkCaches);
        }

        if (Same(CacheValues, cacheValues) && Same(LinkCaches, linkCaches))
            return;
        CacheValues = [.. cacheValues];
        LinkCaches = [.. linkCaches];

        static bool Same<T>(T[]? old, List<T> baked) where T : IEquatable<T> =>
            old is not null && old.AsSpan().SequenceEqual(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(baked));
    }

    /// <summary>Appends one link and its shape values.</summary>
    protected virtual void BakeValues(int n1, int nn, List<float> cacheValues, List<LinkCache> linkCaches)
    {
        var first = cacheValues.Count;
        var distance = InterpolationMode switch
        {
            InterpolationModes.Rounded => BakeRounded(Nodes[n1], Nodes[Nodes[n1].NextNodes[nn]], cacheValues),
            InterpolationModes.Circular => BakeCircular(Nodes[n1], Nodes[Nodes[n1].NextNodes[nn]], cacheValues),
            _ => ComputeNodeDistance(n1, Nodes[n1].NextNodes[nn]),
        };
        linkCaches.Add(new LinkCache(distance, first));
    }

    protected virtual float ComputeNodeDistance(int n1, int n2) =>
        Vector3.Distance(Nodes[n1].Position, Nodes[n2].Position);

    private static float BakeRounded(in Node from, in Node to, List<float> values)
    {
        Vector2 p1 = from.Position.XZ(), d1 = from.Direction.XZ();
        Vector2 p2 = to.Position.XZ(), d2 = to.Direction.XZ();

        var turn = GetTurn(d1, d2);
        float l0 = -1, l1 = -1;
        if (Math.Abs(turn) >= StraightAngle)
            Triangulation.IntersectLines(p1, d1, p2, -d2, out l0, out l1);
        var shorter = Math.Min(l0, l1);
        if (!(shorter > 0))
        {
            values.Add(0);
            return Vector2.Distance(p1, p2);
        }

        // The arc begins and ends equally far from where the tangents cross. The rest of the longer tangent is
        // straight.
        var radius = shorter / Math.Tan(turn * 0.5);
        float startStraight = Math.Max(l0 - l1, 0), endStraight = Math.Max(l1 - l0, 0);
        values.Add((float)radius);
        values.Add(startStraight);
        values.Add(endStraight);
        return (float)(startStraight + turn * radius + endStraight);
    }

    /// <summary>
    /// Computes two arcs of the same radius that turn opposite ways. There are two such radii; the one with the shorter
    /// way is used.
    /// </summary>
    private static float BakeCircular(in Node from, in Node to, List<float> values)
    {
        Vector2 way = to.Position.XZ() - from.Position.XZ(), d1 = from.Direction.XZ(), d2 = to.Direction.XZ();
        double radius = 0, arc1 = way.Length(), arc2 = 0;
        if (Math.Abs(GetTurn(way, d1)) >= StraightAngle || Math.Abs(GetTurn(way, d2)) >= StraightAngle)
        {
            // Solves |p - n r| = 2 |r| in a form that stays precise when one of the two radii is very large.
            double px = way.X, py = way.Y, nx = (double)d1.Y + d2.Y, ny = -(double)d1.X - d2.X;
            double k = nx * nx + ny * ny - 4, pn = px * nx + py * ny, p2 = px * px + py * py;
            var sum = pn + (pn >= 0 ? 1 : -1) * Math.Sqrt(Math.Max(pn * pn - p2 * k, 0));
            double wide = sum / k, tight = p2 / sum, shortest = double.MaxValue;
            foreach (var candidate in (ReadOnlySpan<double>)(pn >= 0 ? [wide, tight] : [tight, wide]))
            {
                if (!(Math.Abs(candidate) is > 0 and < WidestCircle))
                    continue;
                var (a1, a2) = MeasureArcs(way, d1, d2, candidate);
                if (!(a1 + a2 < shortest * (1 - 1e-6)))
                    continue;
                shortest = a1 + a2;
                radius = candidate;
                (arc1, arc2) = (a1, a2);
            }
        }

        values.Add((float)radius);
        if (radius != 0)
            values.Add((float)arc1);
        return (float)(arc1 + arc2);
    }

    private static (double First, double Second) MeasureArcs(Vector2 way, Vector2 d1, Vector2 d2, double radius)
    {
        // The way from one centre to the other. The circles touch in its middle.
        double x = way.X - (d1.Y + (double)d2.Y) * radius, y = way.Y + (d1.X + (double)d2.X) * radius;
        double side = Math.Sign(radius);
        return (Sweep(-d1.Y * side, d1.X * side, x, y) * Math.Abs(radius), Sweep(d2.Y * side, -d2.X * side, -x, -y) * Math.Abs(radius));

        double Sweep(double fromX, double fromY, double toX, double toY)
        {
            var angle = Math.Atan2(fromY * toX - fromX * toY, fromX * toX + fromY * toY) * side;
            // An angle just below zero is a rounding error, and not nearly a full turn.
            return angle < -RoundingAngle ? angle + Math.Tau : Math.Max(angle, 0);
        }
    }

    /// <summary>
    /// The angle from one direction to another, above zero to the right; 0 if either of them is zero.
    /// </summary>
    private static double GetTurn(Vector2 from, Vector2 to) =>
        Math.Atan2((double)from.Y * to.X - (double)from.X * to.Y, (double)from.X * to.X + (double)from.Y * to.Y);
}
