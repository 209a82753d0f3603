namespace Kelmora.Bases;

// Paths through the gates between bases.
public sealed partial class BaseSegmentSystem
{
    private const float PassDistance = 0.2f;

    private readonly Dictionary<EFence, FenceNode> _nodes = new(ReferenceEqualityComparer.Instance);
    private readonly List<EFence> _chain = [];

    /// <param name="Parent">The next fence toward the goal; null when this fence belongs to the goal's base.</param>
    /// <param name="Cost">The length of the path from here along the fences to the goal.</param>
    public readonly record struct FenceNode(EFence? Parent, float Cost);

    /// <summary>
    /// Computes a path that passes the fences between two bases. The corner where a fence is passed holds its id.
    /// </summary>
    public ResolvedPath ComputePath(Vector3 from, Vector3 to, float fenceCost)
    {
        _points.Clear();
        var (start, goal) = (GetBaseSegment(from), GetBaseSegment(to));
        if (ReferenceEquals(start, goal))
        {
            AppendPath(from, to, -1);
            return ClosePath(to);
        }
        FencePathfind(start, from, goal, to, _chain);
        foreach (var fence in _chain)
        {
            if (!fence.IsAlive())
                continue;
            AppendPath(from, Approach(fence.Position, from), fence.SceneObject.InstanceId);
            from = Approach(fence.Position, to);
        }
        if (from != to)
            AppendPath(from, to, -1);
        return ClosePath(to);
    }

    /// <summary>Finds the fences to pass, in walking order; none when no path leads through them.</summary>
    public void FencePathfind(BaseSegment? fromBase, Vector3 from, BaseSegment? toBase, Vector3 to, List<EFence> fences)
    {
        fences.Clear();
        _nodes.Clear();
        var queue = new Queue<EFence>();
        foreach (var fence in GetFences(toBase))
        {
            _nodes[fence] = new(null, Vector3.Distance(fence.Position, to));
            queue.Enqueue(fence);
        }
        while (queue.TryDequeue(out var fence))
            foreach (var segment in fence.BaseSegments)
                foreach (var next in segment.Fences)
                {
                    var cost = _nodes[fence].Cost + Vector3.Distance(fence.Position, next.Position);
                    if (ReferenceEquals(next, fence) || (_nodes.TryGetValue(next, out var known) && known.Cost <= cost))
                        continue;
                    _nodes[next] = new(fence, cost);
                    queue.Enqueue(next);
                }

        var (best, bestCost) = (default(EFence), float.MaxValue);
        foreach (var fence in GetFences(fromBase))
            if (_nodes.TryGetValue(fence, out var node) && node.Cost + Vector3.Distance(fence.Position, from) is var cost && cost < bestCost)
                (best, bestCost) = (fence, cost);
        for (; best is not null; best = _nodes[best].Parent)
            fences.Add(best);
    }

    /// <summary>The fences of a base; with null, those between a base and the land outside.</summary>
    public List<EFence> GetFences(BaseSegment? segment, List<EFence>? defList = null)
    {
        if (segment is not null)
            return segment.Fences;
        defList ??= [];
        foreach (var other in BaseSegments)
            if (other.IsAlive())
                foreach (var fence in other.Fences)
                    if (fence.BaseSegments.Length <= 1)
                        defList.Add(fence);
        return defList;
    }

    public EFence? GetNearestFence(BaseSegment segment, Vector3 to)
    {
        var (nearest, best) = (default(EFence), float.MaxValue);
        foreach (var fence in segment.Fences)
            if (Vector3.DistanceSquared(fence.Position, to) is var distance && distance < best)
                (nearest, best) = (fence, distance);
        return nearest;
    }

    /// <summary>The place just before a fence, on the side of the given place.</summary>
    private static Vector3 Approach(Vector3 fence, Vector3 from)
    {
        var distance = Vector3.Distance(fence, from);
        return distance <= PassDistance ? from : fence + (from - fence) * (PassDistance / distance);
    }
}
