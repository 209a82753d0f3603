/*
 * Turns a few points into a smooth curve, stored once as a chain of short straight pieces. Find
 * and Walk both work on that chain and not on the curve itself, so distances are those along or
 * from the pieces. It takes at least two points, and the constructor throws with fewer.
 */
namespace Kelmora.Content.Lands;

/// <summary>A smooth line through some points, measured by short pieces.</summary>
public sealed class Course
{
    private const int PiecesBetweenPoints = 12;

    private readonly Vector2[] _points;

    public Course(ReadOnlySpan<Vector2> through)
    {
        // Three points give 2 * 12 + 1 = 25 ends; the one added is the last point itself.
        _points = new Vector2[(through.Length - 1) * PiecesBetweenPoints + 1];
        for (var i = 0; i < _points.Length; i++)
        {
            // The last index would begin a stretch that doesn't exist. With three points, i = 24
            // is held at part 1, where the share becomes 12 / 12 = 1 and yields the last point.
            var part = Math.Min(i / PiecesBetweenPoints, through.Length - 2);
            var (a, b) = (through[part], through[part + 1]);
            // The ends lack a neighbour, so one is mirrored through the end point; two points
            // alone thus give a straight line.
            var before = part > 0 ? through[part - 1] : a * 2 - b;
            var after = part + 2 < through.Length ? through[part + 2] : b * 2 - a;
            _points[i] = Between(before, a, b, after, (i - part * PiecesBetweenPoints) / (float)PiecesBetweenPoints);
        }
    }

    /// <summary>The ends of the pieces.</summary>
    public ReadOnlySpan<Vector2> Points => _points;

    /// <summary>The nearest place on the line.</summary>
    public Nearest Find(Vector2 place)
    {
        var best = new Nearest(float.MaxValue, default);
        for (var i = 1; i < _points.Length; i++)
        {
            var (from, way) = (_points[i - 1], _points[i] - _points[i - 1]);
            // Clamped so that a place beyond a piece is measured to its nearer end.
            var share = Math.Clamp(Vector2.Dot(place - from, way) / way.LengthSquared(), 0, 1);
            var away = place - from - way * share;
            // The best distance is negative on the right, hence Abs. On a tie the earlier piece
            // stays.
            if (away.Length() >= MathF.Abs(best.Distance))
                continue;
            var side = way.X * away.Y - way.Y * away.X;
            best = new Nearest(away.Length() * (side < 0 ? -1 : 1), from + way * share);
        }
        return best;
    }

    /// <summary>Places at even distances along the line, with its direction there.</summary>
    public IEnumerable<(Vector2 Place, Vector2 Along)> Walk(float step, float first = 0)
    {
        // The distance from the start of the current piece to the next place. What remains is
        // carried over: with step 5 and pieces of length 3, places fall at 0 on the first piece, 2
        // on the second and 1 on the fourth. The step must be above zero, or the inner loop
        // doesn't end.
        var left = first;
        for (var i = 1; i < _points.Length; i++)
        {
            var (from, way) = (_points[i - 1], _points[i] - _points[i - 1]);
            var length = way.Length();
            for (; left < length; left += step)
                yield return (from + way * (left / length), way / length);
            left -= length;
        }
    }

    /// <summary>
    /// A Catmull-Rom curve: a at t = 0, b at t = 1. The slope at a is half of b - before, which the
    /// stretch before shares, so there is no kink.
    /// </summary>
    private static Vector2 Between(Vector2 before, Vector2 a, Vector2 b, Vector2 after, float t) =>
        0.5f * (2 * a + (b - before) * t + (2 * before - 5 * a + 4 * b - after) * t * t + (3 * a - before - 3 * b + after) * t * t * t);

    /// <param name="Distance">The distance from the line, above zero to its left.</param>
    public readonly record struct Nearest(float Distance, Vector2 Place);
}
