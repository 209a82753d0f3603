/*
 * Mends the fences of active bases little by little. OnUpdate visits them about once per Interval,
 * and Look compares each fence's points with those kept in seen: a loss starts the wait again, and
 * only a fence without a loss for longer than Quiet gets points back.
 */
using Kelmora.Bases;

namespace Kelmora.Content.Places;

/// <summary>Whoever lives in a lit base mends its fence once nobody strikes it any more: an alarm without an end calls nobody.</summary>
internal sealed class FenceCare : SystemBase
{
    private const float Quiet = 4;
    private const float Interval = 1;
    private const int PointsEach = 5;

    /// <summary>
    /// Holds the points after the last look, mending included, and the time when a loss was last
    /// noticed.
    /// </summary>
    private readonly Dictionary<EFence, (int Points, float Since)> seen = [];
    private float next;

    protected override void OnUpdate(in WorldTime time)
    {
        if (Clock.Time < next)
            return;
        next = Clock.Time + Interval;
        var bases = World?.BaseSegmentSystem?.ActiveSegments;
        for (var i = 0; i < bases?.Count; i++)
            foreach (var fence in bases[i].Fences)
                Look(fence);
    }

    private void Look(EFence fence)
    {
        var points = fence.Construction.BuildPoints;
        // A fence seen for the first time has to wait, too. After a loss noticed at 10, the first
        // look later than 14 gives 5 points.
        if (!seen.TryGetValue(fence, out var last) || points < last.Points)
            last.Since = Clock.Time;
        if (points < fence.Construction.TotalBuildPoints && Clock.Time - last.Since > Quiet)
            fence.Construction.DeltaBuildPoints(PointsEach);
        seen[fence] = (fence.Construction.BuildPoints, last.Since);
    }
}
