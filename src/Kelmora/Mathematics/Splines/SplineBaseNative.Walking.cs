/*
 * Moves walkers along the sampled points and reads places and directions from them. A walker is a
 * segment, a point within that segment and a lerp towards the next point; the methods change only
 * what the caller passes by reference, never the arrays. To follow a route, a caller advances
 * until the result is false, chooses a branch with ConsumeSeed, enters it with
 * AdvanceToNextSegment and goes on with the amount that is left. The overloads that take a Walker
 * unpack it for those with separate values.
 */
namespace Kelmora.Mathematics;

partial struct SplineBaseNative
{
    public readonly Vector3 GetPosition(in Walker walker) => GetPosition(walker.SegmentI, walker.PointI, walker.Lerp);

    public readonly Vector3 GetPosition(int segmentI, int pointI, float lerp)
    {
        var points = PointsOf(segmentI);
        // The last point has no next one to blend with, so there the lerp is ignored. A segment
        // must have at least one point, which Sample ensures by adding a point before it moves.
        return pointI + 1 < points.Length
            ? Vector3.Lerp(points[pointI].Position, points[pointI + 1].Position, lerp)
            : points[^1].Position;
    }

    public readonly (Quaternion Rotation, Vector3 Position) GetTransform(in Walker walker) =>
        GetTransform(walker.SegmentI, walker.PointI, walker.Lerp);

    public readonly (Quaternion Rotation, Vector3 Position) GetTransform(int segmentI, int pointI, float lerp)
    {
        var points = PointsOf(segmentI);
        var direction = pointI + 1 < points.Length
            ? Vector3.Lerp(points[pointI].Direction, points[pointI + 1].Direction, lerp)
            : points[^1].Direction;
        return (Turn.Look(direction, Vector3.UnitY), GetPosition(segmentI, pointI, lerp));
    }

    public readonly bool Advance(ref Walker walker, ref float amount)
    {
        (var segmentI, var pointI, var lerp) = walker;
        var isOnSegment = Advance(segmentI, ref pointI, ref lerp, ref amount);
        // Written back even when the segment has ended, so that the walker then stands on the last
        // point while the amount holds the rest of the way.
        walker = new Walker(segmentI, pointI, lerp);
        return isOnSegment;
    }

    /// <summary>
    /// Moves along a segment. At its end, returns false and leaves the remaining distance in the amount.
    /// </summary>
    public readonly bool Advance(int segmentI, ref int pointI, ref float lerp, ref float amount)
    {
        var points = PointsOf(segmentI);
        for (var i = pointI + 1; i < points.Length; i++)
        {
            var distance = points[i].Distance;
            // With a distance of 2, a lerp of 0.25 and an amount of 1, 0.5 + 1 is below 2 and the
            // lerp becomes 0.75. The comparison is strict, so a piece of length 0 is passed over
            // and never divides.
            if (distance * lerp + amount < distance)
            {
                lerp += amount / distance;
                amount = 0;
                return true;
            }

            // Only the part of the piece that was still ahead is used up: 1.5 for a distance of 2
            // and a lerp of 0.25.
            amount -= distance * (1 - lerp);
            pointI = i;
            lerp = 0;
        }

        return false;
    }

    public readonly bool AdvanceToNearest(ref Walker walker, Vector3 pos)
    {
        (var segmentI, var pointI, var lerp) = walker;
        var isOnSegment = AdvanceToNearest(segmentI, ref pointI, ref lerp, pos);
        walker = new Walker(segmentI, pointI, lerp);
        return isOnSegment;
    }

    /// <summary>
    /// Moves forward along a segment to the place nearest to a position; returns false past the segment's end.
    /// </summary>
    public readonly bool AdvanceToNearest(int segmentI, ref int pointI, ref float lerp, Vector3 pos)
    {
        var points = PointsOf(segmentI);
        for (var i = pointI + 1; i < points.Length; i++)
        {
            Vector3 from = points[i - 1].Position, along = points[i].Position - from;
            float covered = Vector3.Dot(pos - from, along), length2 = along.LengthSquared();
            // This projects the position onto the piece and stops at the first piece whose end
            // lies beyond it; later pieces are not compared. For a piece from 0 to 4 on one axis
            // and a position at 1, the lerp is 4 / 16 = 0.25. A piece of length 0 fails the test
            // and is skipped.
            if (covered < length2)
            {
                // A position behind the start of the piece holds the walker at that start.
                lerp = covered < 0 ? 0 : covered / length2;
                return true;
            }

            pointI = i;
            lerp = 0;
        }

        return false;
    }

    /// <summary>Moves to the start of a following segment; returns false at the end of a path.</summary>
    /// <param name="segI">The number of the following segment, from <see cref="ConsumeSeed"/>.</param>
    public readonly bool AdvanceToNextSegment(ref Walker walker, int segI)
    {
        var segmentI = walker.SegmentI;
        if (!AdvanceToNextSegment(ref segmentI, segI))
            return false;
        walker = new Walker(segmentI, 0);
        return true;
    }

    /// <summary>
    /// When the path ends here, none of the values change, so the walker stays at its end.
    /// </summary>
    public readonly bool AdvanceToNextSegment(ref int segmentI, ref int pointI, ref float lerp, int segI)
    {
        if (!AdvanceToNextSegment(ref segmentI, ref pointI, segI))
            return false;
        lerp = 0;
        return true;
    }

    public readonly bool AdvanceToNextSegment(ref int segmentI, ref int pointI, int segI)
    {
        if (!AdvanceToNextSegment(ref segmentI, segI))
            return false;
        pointI = 0;
        return true;
    }

    public readonly bool AdvanceToNextSegment(ref int segmentI, int segI)
    {
        var next = Segments[segmentI].NextSegments;
        if (next.length == 0)
            return false;
        // Initialise samples the links of a node one after another, so the following segments are
        // neighbours and an offset is enough. The offset must be below the length of the range, as
        // a result of ConsumeSeed for the same segment is.
        segmentI = next.start + segI;
        return true;
    }

    /// <summary>
    /// Takes from a route's seed which segment follows. The seed is a number with one digit for each fork.
    /// </summary>
    public readonly int ConsumeSeed(int segI, ref uint seed)
    {
        var branches = (uint)Segments[segI].NextSegments.length;
        // A single way on uses no digit and leaves the seed for the next fork. A seed of 7 at a
        // fork of 3 gives branch 1 and leaves 2; a fork of 2 then gives branch 0 and leaves 1.
        if (branches < 2)
            return 0;
        (seed, var branch) = Math.DivRem(seed, branches);
        return (int)branch;
    }

    public readonly Walker GetNearestPoint(Vector3 position)
    {
        GetNearestPoint(position, out var segI, out var pntI);
        return new Walker(segI, pntI);
    }

    /// <summary>
    /// Finds the point nearest to a position; of equally near points, the last. Gives -1 and -1 without points.
    /// </summary>
    public readonly void GetNearestPoint(Vector3 position, out int segI, out int pntI)
    {
        var nearest = -1;
        var nearestDst2 = float.MaxValue;
        ReadOnlySpan<Point> points = Points.AsSpan();
        for (var i = 0; i < points.Length; i++)
        {
            var dst2 = Vector3.DistanceSquared(points[i].Position, position);
            if (dst2 > nearestDst2)
                continue;
            nearest = i;
            nearestDst2 = dst2;
        }

        segI = pntI = -1;
        if (nearest < 0)
            return;
        ReadOnlySpan<Segment> segments = Segments.AsSpan();
        for (var i = 0; i < segments.Length; i++)
        {
            // Segments hold their points in the same order as the array, so the first one that
            // ends after the point contains it. With segments of 3 and 4 points, point 5 is past
            // the first (5 >= 3) and becomes point 2 of the second.
            var index = nearest - segments[i].Points.start;
            if (index >= segments[i].Points.length)
                continue;
            segI = i;
            pntI = index;
            return;
        }
    }

    /// <summary>Whether a walker has reached the end of its segment.</summary>
    public readonly bool IsTerminated(in Walker walker) => IsTerminated(walker.SegmentI, walker.PointI);

    public readonly bool IsTerminated(int segmentI, int pointI) => pointI + 1 >= Segments[segmentI].Points.length;

    private readonly ReadOnlySpan<Point> PointsOf(int segmentI)
    {
        var run = Segments[segmentI].Points;
        return Points.AsSpan(run.start, run.length);
    }
}
