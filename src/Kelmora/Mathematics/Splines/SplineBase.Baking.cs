using Kelmora.Foundation;

namespace Kelmora.Mathematics;

partial class SplineBase
{
    /// <summary>Rebuilds the lengths and shapes of all links; keeps the arrays when nothing changed.</summary>
    public void UpdateCacheValues()
    {
        foreach (ref Node node in Nodes.AsSpan())
        {
            node.NextNodes ??= [];
            if (InterpolationMode == InterpolationModes.Circular)
                node.Direction = node.Direction.Unit();
        }

        List<float> cacheValues = [];
        List<LinkCache> linkCaches = [];
        for (int n1 = 0; n1 < Nodes.Length; n1++)
        {
            Nodes[n1].LinkI = linkCaches.Count;
            for (int nn = 0; nn < Nodes[n1].NextNodes.Length; nn++)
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
        int first = cacheValues.Count;
        float distance = InterpolationMode switch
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

        float l0 = -1, l1 = -1;
        if (Vector2.DistanceSquared(d1, d2) >= 1e-10f)
            Triangulation.IntersectLines(p1, d1, p2, -d2, out l0, out l1);
        float shorter = Math.Min(l0, l1);
        if (shorter <= 0)
        {
            values.Add(0);
            return Vector2.Distance(p1, p2);
        }

        // The arc spans the shorter tangent; what the longer one has more is straight.
        Vector2 end = p1 + (d1 + d2) * shorter;
        Triangulation.IntersectLines(p1, Normal(d1), end, Normal(d2), out float radius, out _);
        float startStraight = Math.Max(l0 - l1, 0), endStraight = Math.Max(l1 - l0, 0);
        float distance = startStraight + MathF.Acos(Vector2.Dot(d1, d2)) * Math.Abs(radius) + endStraight;
        values.Add(radius);
        values.Add(startStraight);
        values.Add(endStraight);
        return float.IsNaN(distance) ? 0 : distance;
    }

    private static float BakeCircular(in Node from, in Node to, List<float> values)
    {
        Vector2 p = to.Position.XZ() - from.Position.XZ();
        Vector2 n1 = Normal(from.Direction.XZ()), n2 = Normal(to.Direction.XZ());

        float radius = Circular_ComputeRadius(p, n1 + n2, false);
        Circular_ComputeDistances(p, n1, n2, radius, false, out float arc1, out float arc2);
        float otherRadius = Circular_ComputeRadius(p, n1 + n2, true);
        Circular_ComputeDistances(p, n1, n2, otherRadius, true, out float otherArc1, out float otherArc2);
        if (otherArc1 + otherArc2 < arc1 + arc2)
            (radius, arc1, arc2) = (otherRadius, otherArc1, otherArc2);

        values.Add(radius);
        if (radius != 0)
            values.Add(arc1);
        return arc1 + arc2;
    }
}
