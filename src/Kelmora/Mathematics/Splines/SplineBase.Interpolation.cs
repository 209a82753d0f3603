/*
 * Turns a link and a fraction along it into a position, a forward direction and an up vector.
 * Position and forward find the link's record at LinkI + nn, then choose a formula by
 * InterpolationMode. UpdateCacheValues must have run since the last change to nodes, links or
 * mode, because the number and meaning of the cached values depend on the mode.
 */
namespace Kelmora.Mathematics;

partial class SplineBase
{
    /// <summary>The position on a link, from 0 at node n1 to 1 at its next node nn.</summary>
    public virtual Vector3 Interpolate(int n1, int nn, float interpolate)
    {
        ref readonly var from = ref Nodes[n1];
        ref readonly var to = ref Nodes[from.NextNodes[nn]];
        var link = LinkCaches[from.LinkI + nn];
        var s = link.Distance * interpolate;
        switch (InterpolationMode)
        {
            case InterpolationModes.Bezier:
                return InterpolateBezier(from, to, link.Distance, interpolate);

            // A radius of 0 is stored alone, without the two straight lengths, so this case has to
            // fail before they are read. The link is then drawn as a straight line by the default
            // case.
            case InterpolationModes.Rounded when CacheValues[link.NodeCacheI] is var radius && radius != 0:
                float startStraight = CacheValues[link.NodeCacheI + 1], endStraight = CacheValues[link.NodeCacheI + 2];
                if (s < startStraight)
                    return from.Position + from.Direction * s;
                // The factor is below zero here: with a length of 10 and s = 9, the point lies 1
                // before the end node.
                if (s > link.Distance - endStraight)
                    return to.Position + to.Direction * (s - link.Distance);
                return from.Position + from.Direction * startStraight + GetRounded(from.Direction, s - startStraight, radius);

            case InterpolationModes.Circular when CacheValues[link.NodeCacheI] is var radius && radius != 0:
                // The second arc is measured backwards from the end node. Seen that way it turns
                // to the same side as the first, so the radius keeps its sign.
                return s <= CacheValues[link.NodeCacheI + 1]
                    ? from.Position + GetRounded(from.Direction, s, radius)
                    : to.Position + GetRounded(-to.Direction, link.Distance - s, radius);

            default:
                return Vector3.Lerp(from.Position, to.Position, Scalar.Clamp01(interpolate));
        }
    }

    /// <summary>
    /// The forward direction on a link, from 0 at node n1 to 1 at its next node nn. Its length can differ from 1,
    /// except on Bezier links.
    /// </summary>
    public virtual Vector3 InterpolateF(int n1, int nn, float interpolate)
    {
        ref readonly var from = ref Nodes[n1];
        ref readonly var to = ref Nodes[from.NextNodes[nn]];
        var link = LinkCaches[from.LinkI + nn];
        var s = link.Distance * interpolate;
        switch (InterpolationMode)
        {
            case InterpolationModes.Bezier:
                // At either end one sample falls outside 0 to 1, where InterpolateBezier runs on
                // along the tangent instead of stopping.
                return (Interpolate(n1, nn, interpolate + 0.01f) - Interpolate(n1, nn, interpolate - 0.01f)).Unit();

            case InterpolationModes.Rounded:
                var rounding = CacheValues[link.NodeCacheI];
                if (rounding == 0 || s <= CacheValues[link.NodeCacheI + 1])
                    return from.Direction;
                if (s >= link.Distance - CacheValues[link.NodeCacheI + 2])
                    return to.Direction;
                return GetRoundedF(from.Direction, s - CacheValues[link.NodeCacheI + 1], rounding);

            case InterpolationModes.Circular:
                var radius = CacheValues[link.NodeCacheI];
                if (radius == 0)
                    return from.Direction;
                // The outer minus turns the backward walk from the end node into the direction of
                // travel again.
                return s <= CacheValues[link.NodeCacheI + 1]
                    ? GetRoundedF(from.Direction, s, radius)
                    : -GetRoundedF(-to.Direction, link.Distance - s, radius);

            default:
                return Vector3.Lerp(from.Direction, to.Direction, Scalar.Clamp01(interpolate));
        }
    }

    public virtual Vector3 InterpolateU(int n1, int nn, float interpolate)
    {
        ref readonly var from = ref Nodes[n1];
        return Vector3.Lerp(from.Up, Nodes[from.NextNodes[nn]].Up, Scalar.Clamp01(interpolate));
    }

    /// <summary>Whether a link is a straight line.</summary>
    private bool IsStraight(int n1, int nn) => InterpolationMode switch
    {
        InterpolationModes.Bezier => false,
        InterpolationModes.Rounded or InterpolationModes.Circular => CacheValues[LinkCaches[Nodes[n1].LinkI + nn].NodeCacheI] == 0,
        _ => true,
    };

    private static Vector3 InterpolateBezier(in Node from, in Node to, float distance, float t)
    {
        // Eases in and out: 0.25 gives 0.125 and 0.75 gives 0.875, and both halves meet at 0.5.
        var blend = t switch
        {
            <= float.Epsilon => 0,
            >= 0.99999f => 1,
            < 0.5f => 2 * t * t,
            _ => 1 - 2 * (1 - t) * (1 - t),
        };
        Vector3 start = from.Direction * (distance / 2), end = to.Direction * (-distance / 2);
        // The last factor is 0 at both ends, so the curve passes through both nodes. The blend is
        // flat there, which leaves the node directions alone to set the slope.
        return from.Position + (to.Position - from.Position) * blend + (start + (end - start) * blend) * (2 * t * (1 - t));
    }
}
