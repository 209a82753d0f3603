using System.Runtime.InteropServices;

namespace Kelmora.Zombies;

// Lures along a way.
public partial class ZombieInfluenceMaps
{
    private readonly List<Pull> _scratch = [];

    /// <summary>What a way of lures does to one cell, at full strength.</summary>
    public readonly record struct Pull(int Cell, Vector2 Direction);

    /// <summary>Draws the horde along a way of points, and toward it from its sides.</summary>
    public void AppendLurePath(ReadOnlySpan<Vector2> path, float range, float intensity)
    {
        MeasureLurePath(path, range, _scratch);
        AppendLurePath(CollectionsMarshal.AsSpan(_scratch), intensity);
    }

    /// <summary>Adds the pulls of a way that was measured before. A way does not change, but its pulls are added in every step.</summary>
    public void AppendLurePath(ReadOnlySpan<Pull> pulls, float intensity)
    {
        if (!IsCreated || pulls.IsEmpty)
            return;
        var luck = NextLuck();
        foreach (ref readonly var pull in pulls)
            Add(pull.Cell, pull.Direction * intensity, luck);
    }

    /// <summary>Finds the cells that a way reaches, and how it pulls in each. A single point is not a way.</summary>
    public void MeasureLurePath(ReadOnlySpan<Vector2> path, float range, List<Pull> pulls)
    {
        pulls.Clear();
        if (!IsCreated || path.Length < 2)
            return;
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (var point in path)
        {
            if (float.IsNaN(point.X + point.Y))
                continue;
            min = Vector2.Min(min, point);
            max = Vector2.Max(max, point);
        }
        if (min.X > max.X)
            return;
        Int2 from = ZMapSystem.WorldToCell(min - new Vector2(range)), to = ZMapSystem.WorldToCell(max + new Vector2(range));
        for (var z = Math.Max(from.Y, 0); z <= Math.Min(to.Y, Size.Y - 1); z++)
            for (var x = Math.Max(from.X, 0); x <= Math.Min(to.X, Size.X - 1); x++)
            {
                var cell = new Int2(x, z);
                var centre = new Vector2(x + 0.5f, z + 0.5f) * ZMapSystem.CellSize;
                if (TryGetPull(path, centre, range, out var pull))
                    pulls.Add(new Pull(CellToInfluenceMapId(cell), pull));
            }
    }

    private static bool TryGetPull(ReadOnlySpan<Vector2> path, Vector2 centre, float range, out Vector2 pull)
    {
        var best = range * range;
        var segment = -1;
        Vector2 nearest = default;
        for (var i = 0; i + 1 < path.Length; i++)
        {
            var edge = path[i + 1] - path[i];
            var length2 = edge.LengthSquared();
            var along = length2 > 0 ? Math.Clamp(Vector2.Dot(centre - path[i], edge) / length2, 0, 1) : 0;
            var point = path[i] + edge * along;
            var distance2 = Vector2.DistanceSquared(centre, point);
            if (distance2 < best)
                (best, segment, nearest) = (distance2, i, point);
        }
        pull = default;
        if (segment < 0)
            return false;
        var share = MathF.Sqrt(best) / range;
        Vector2 direction = (path[segment + 1] - path[segment]).Unit(), toPath = (nearest - centre).Unit();
        pull = (1 - share) * (direction + share * share * (toPath - direction));
        return true;
    }
}
