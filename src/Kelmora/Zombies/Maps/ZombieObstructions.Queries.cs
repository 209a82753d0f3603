namespace Kelmora.Zombies;

// Where a step crosses a fence, and which fence is near.
public partial class ZombieObstructions
{
    /// <summary>
    /// Finds the first edge that a step crosses. The distance is a share of the step; an edge beyond the step may be found, too.
    /// </summary>
    public bool Raycast(Vector2 from, Vector2 dir, out ObstructionHit hit)
    {
        hit = new ObstructionHit { Distance = float.MaxValue, EdgeId = -1 };
        Int2 a = ZMapSystem.WorldToCell(from), b = ZMapSystem.WorldToCell(from + dir);
        for (var z = Math.Min(a.Y, b.Y); z <= Math.Max(a.Y, b.Y); z++)
            for (var x = Math.Min(a.X, b.X); x <= Math.Max(a.X, b.X); x++)
                foreach (var id in ObstructionsMap.GetValues(ZMapSystem.CellToCellId(new Int2(x, z))))
                    Raycast(id, from, dir, ref hit);
        if (hit.IsValid)
            hit.Position = from + dir * hit.Distance;
        return hit.IsValid;
    }

    /// <summary>The nearest place of one obstruction, if it is closer than the root of the given square.</summary>
    public bool GetNearestPoint(int obstructionId, Vector2 from, out ObstructionHit hit, float nearestDst2 = float.MaxValue)
    {
        hit = new ObstructionHit { EdgeId = -1 };
        var points = GetObstructionPoints(obstructionId, out var isClosed);
        for (var i = 0; i < (isClosed ? points.Length : points.Length - 1); i++)
        {
            var p = points[i];
            var edge = points[(i + 1) % points.Length] - p;
            var length2 = edge.LengthSquared();
            var along = length2 > 0 ? Math.Clamp(Vector2.Dot(from - p, edge) / length2, 0, 1) : 1;
            var nearest = p + edge * along;
            var distance2 = Vector2.DistanceSquared(from, nearest);
            if (!(distance2 < nearestDst2))
                continue;
            nearestDst2 = distance2;
            hit = new ObstructionHit
            {
                Distance = distance2, ObstructionId = obstructionId, EdgeId = i, Interpolation = along, Position = nearest,
            };
        }
        hit.Distance = MathF.Sqrt(hit.Distance);
        return hit.IsValid;
    }

    /// <summary>Finds a place on an obstruction that is close enough, searching cell by cell outward. The first one found counts.</summary>
    public bool GetNearestPoint(Vector2 from, out ObstructionHit hit, float nearestDst2 = float.MaxValue)
    {
        hit = new ObstructionHit { EdgeId = -1 };
        if (ObstructionsMap.Count == 0)
            return false;
        var limit = nearestDst2 / CellSize2;
        var cells = new SpiralIterator(from / ZMapSystem.CellSize);
        var isRingInReach = true;
        var ring = 0;
        while (cells.MoveNext() && cells.Leg < MostLegs)
        {
            if (cells.Ring > ring)
            {
                // A far cell alone does not end the search: the others of its ring may be nearer.
                if (!isRingInReach)
                    return false;
                ring = cells.Ring;
                isRingInReach = false;
            }
            if (cells.GetDistanceSq(from / ZMapSystem.CellSize) >= limit)
                continue;
            isRingInReach = true;
            foreach (var id in ObstructionsMap.GetValues(ZMapSystem.CellToCellId(cells.Current)))
                if (GetNearestPoint(id, from, out hit, nearestDst2))
                    return true;
        }
        return false;
    }

    private void Raycast(int id, Vector2 from, Vector2 dir, ref ObstructionHit hit)
    {
        var points = GetObstructionPoints(id, out var isClosed);
        for (var i = 0; i < (isClosed ? points.Length : points.Length - 1); i++)
        {
            var p = points[i];
            var edge = points[(i + 1) % points.Length] - p;
            var cross = dir.Y * edge.X - dir.X * edge.Y;
            if (MathF.Abs(cross) < 1e-10f)
                continue;
            var t = ((p.Y - from.Y) * edge.X - (p.X - from.X) * edge.Y) / cross;
            if (!(t >= 0))
                continue;
            var s = (dir.X * (p.Y - from.Y) - dir.Y * (p.X - from.X)) / cross;
            if (!(s is >= 0 and <= 1 && t < hit.Distance))
                continue;
            hit.Distance = t;
            hit.ObstructionId = id;
            hit.EdgeId = i;
            hit.Interpolation = s;
        }
    }
}
