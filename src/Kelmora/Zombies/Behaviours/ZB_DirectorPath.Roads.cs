using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora.Zombies;

// What the roads say: where zombies turn, where they appear, where fences stand.
public partial class ZB_DirectorPath
{
    private const int Tries = 4;

    // In a cell with this many zombies no other one appears.
    private const float FullCell = 5;

    public ZombiePathing.NodeMetadata GetNodeMeta(int nodeId) => Path?.GetNodeMetadata(nodeId) ?? default;

    /// <summary>A bit for each lit base.</summary>
    public ulong GetBaseMask()
    {
        var mask = 0UL;
        if (World?.BaseSegmentSystem is { } bases)
            for (var i = 0; i < bases.ActiveSegments.Count; i++)
                mask |= ZombiePathing.GetBaseBit(bases.ActiveSegments[i].SegmentId);
        return mask;
    }

    /// <summary>A bit for each lit base that may be attacked.</summary>
    private ulong GetTargetMask()
    {
        var mask = 0UL;
        if (World?.BaseSegmentSystem is { } bases)
            for (var i = 0; i < bases.ActiveSegments.Count; i++)
                if (bases.ActiveSegments[i].Configuration.IsZombieTarget)
                    mask |= ZombiePathing.GetBaseBit(bases.ActiveSegments[i].SegmentId);
        return mask;
    }

    /// <summary>A place where a night walker may appear, preferably an empty one. Invalid when a few random tries find none.</summary>
    public SplineBaseNative.Walker GetSpawnCandidate()
    {
        var found = SplineBaseNative.Walker.Invalid;
        if (!NativeSpline.IsCreated || NativeSpline.Segments.Length == 0)
            return found;
        var best = 1f;
        var total = 0;
        var bases = GetBaseMask();
        for (var i = 0; i < Tries; i++)
        {
            var segmentId = _random.Below(NativeSpline.Segments.Length);
            ref readonly var segment = ref NativeSpline.Segments[segmentId];
            var meta = GetNodeMeta(segment.ToNodeId);
            if ((meta.SpawnWhitelistMask != 0 && (meta.SpawnWhitelistMask & bases) == 0)
                || meta.SpawnBlacklistMask == ulong.MaxValue
                || (meta.SpawnBlacklistMask & bases) != 0)
                continue;
            total += segment.Points.length;
            var point = _random.Below(total);
            if (point >= segment.Points.length)
                continue;
            var walker = new SplineBaseNative.Walker(segmentId, point, 0.5f);
            var count = 0;
            foreach (var _ in ZombieMapSystem!.ZombieMap.GetValues(ZMapSystem.WorldToCellId(Path!.TransformPoint(NativeSpline.GetPosition(walker)))))
                count++;
            var score = FullCell / count;
            if (score > best)
                (found, best) = (walker, score);
        }
        return found;
    }

    /// <summary>Counts a fence that is added or removed for the segments that it crosses.</summary>
    public void RegisterObstruction(int obstructionId, bool enable)
    {
        if (!NativeSpline.IsCreated || ZombieMapSystem is null)
        {
            _earlyFences.AddRemove(obstructionId, enable);
            return;
        }
        var fence = ZombieMapSystem.ObstructionsMap.GetObstructionPoints(obstructionId, out _);
        for (var i = 0; i < NativeSpline.Segments.Length; i++)
            if (IsCrossed(NativeSpline.Segments[i].Points, fence))
                _segmentMetadata[i].ObstrCount += enable ? (short)1 : (short)-1;
    }

    /// <summary>Whether two lines on the ground cross, and at which share of each.</summary>
    public static bool IntersectLines(Vector2 p0, Vector2 d0, Vector2 p1, Vector2 d1, out float t0, out float t1)
    {
        Triangulation.IntersectLines(p0, d0, p1, d1, out t0, out t1, out var cross);
        if (MathF.Abs(cross) < 1e-9f)
            t0 = t1 = -1;
        return t0 is >= 0 and <= 1 && t1 is >= 0 and <= 1;
    }

    private bool IsCrossed(IndexRange road, ReadOnlySpan<Vector2> fence)
    {
        for (var i = road.start; i + 1 < road.end; i++)
        {
            var from = Path!.TransformPoint(NativeSpline.Points[i].Position).XZ();
            var to = Path.TransformPoint(NativeSpline.Points[i + 1].Position).XZ();
            for (var j = 0; j + 1 < fence.Length; j++)
                if (IntersectLines(from, to - from, fence[j], fence[j + 1] - fence[j], out _, out _))
                    return true;
        }
        return false;
    }

    /// <summary>Turns at a fork, into any open way. False at the end of the road.</summary>
    private bool AdvanceToNextSegment(ref SplineBaseNative.Walker walker, ref RandomSequence random, ulong bases)
    {
        var next = NativeSpline.Segments[walker.SegmentI].NextSegments;
        if (next.length == 0)
            return false;
        var chosen = 0;
        var open = 0;
        for (var i = 0; i < next.length; i++)
        {
            var mask = GetNodeMeta(NativeSpline.Segments[next.start + i].ToNodeId).BlacklistMoveMask;
            if (mask != 0 && (mask & bases) == 0)
                continue;
            open++;
            if (open == 1 || random.Below(open) == 0)
                chosen = i;
        }
        return NativeSpline.AdvanceToNextSegment(ref walker, chosen);
    }
}
