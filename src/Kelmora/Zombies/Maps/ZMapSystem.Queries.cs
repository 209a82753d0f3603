/*
 * Searches the zombie map cell by cell around a point, then tests the exact distance of each
 * zombie found. GetPriorityTargetZombie builds on GetNearestZombieId, trying narrower choices
 * before wider ones. Results are record indices in GetZombiesInRange but packed ids elsewhere, and
 * without a registry the searches yield nothing or the invalid id.
 */
namespace Kelmora.Zombies;

// Finds the nearest zombie, and the best one to shoot at.
public partial class ZMapSystem
{
    private const float VeryNear = 4;

    /// <summary>Appends the record indices of all zombies closer than the radius.</summary>
    public void GetZombiesInRange(NativeList<int> results, Vector3 position, float radius)
    {
        if (_registry is null)
            return;
        var zombies = _registry.Zombies.AsSpan();
        // The distance test is needed even for cells well inside the radius, since distant cells
        // can share an id and bring in zombies from elsewhere.
        for (var cells = new CellInterator(position, radius); cells.MoveNext();)
            foreach (var index in ZombieMap.GetValues(CellToCellId(cells.Current)))
                if (Vector3.DistanceSquared(zombies[index].Position, position) < radius * radius)
                    results.Add(index);
    }

    public ZombiesInRangeIterator GetZombiesInRangeIterator(Vector3 position, float radius) =>
        new(ZombieMap, new CellInterator(position, radius));

    /// <summary>The nearest zombie that has a target or came by the roads; the invalid id when there is none.</summary>
    public uint GetNearestZombieId(Vector3 position, float maxRange) =>
        GetNearestZombieId(position, new NearestFilter { Range = maxRange });

    /// <inheritdoc cref="GetNearestZombieId(Vector3, float)"/>
    public uint GetNearestZombieId(Vector3 position, in NearestFilter filter)
    {
        if (_registry is null)
            return ZSystem.InvalidZombieId;
        var zombies = _registry.Zombies.AsSpan();
        var best = -1;
        // Starts as the squared range and shrinks with each zombie accepted, so one comparison
        // serves both as range limit and as search for the nearest.
        var bestDistance2 = filter.Range * filter.Range;
        var min = WorldToCell(position - new Vector3(filter.Range));
        var max = WorldToCell(position + new Vector3(filter.Range));
        for (var z = min.Y; z <= max.Y; z++)
            for (var x = min.X; x <= max.X; x++)
            {
                var centre = CellToWorld(new Int2(x, z));
                // The gap from the point to the cell's nearest edge, 0 along an axis where the
                // point lies within the cell. A cell whose middle is 3 cells away along X and
                // level along Z has a gap of 2.5 cells. Height could only add to it, so a gap no
                // smaller than the best distance rules out the whole cell.
                var outside = Vector2.Max(
                    Vector2.Abs(new Vector2(centre.X - position.X, centre.Z - position.Z)) - new Vector2(CellSize / 2f), default);
                if (outside.LengthSquared() >= bestDistance2)
                    continue;
                foreach (var index in ZombieMap.GetValues(CellToCellId(new Int2(x, z))))
                {
                    ref readonly var zombie = ref zombies[index];
                    var distance2 = Vector3.DistanceSquared(zombie.Position, position);
                    if (zombie.IsDead || !(distance2 < bestDistance2))
                        continue;
                    // A second circle, around the source: the result must lie in both, which lets
                    // a search centred elsewhere stay within the shooter's reach.
                    if (Vector3.DistanceSquared(zombie.Position, filter.SourcePosition) > filter.SourceRange * filter.SourceRange)
                        continue;
                    if (!filter.IncludeIdle && zombie.TargetId == ZTargetSystem.NoTarget && !zombie.HasFlag(ZombieFlags.Nightwalker))
                        continue;
                    if (!filter.IncludeNonAggro && !_registry.GetZombieTemplateData(zombie).HasBehaviourFlag(ZombieBehaviourFlags.AttackInRange))
                        continue;
                    best = index;
                    bestDistance2 = distance2;
                }
            }
        return best < 0 ? ZSystem.InvalidZombieId : _registry.PackZombieId(best);
    }

    /// <summary>
    /// The zombie at which a shooter should aim: the present target, else one very near, else one on the way to where the
    /// shooter is going, else any around it.
    /// </summary>
    public uint GetPriorityTargetZombie(Vector3 srcPos, float range, Vector3 targetLocation, uint existingTarget, bool includeNonAggro)
    {
        if (_registry is null)
            return ZSystem.InvalidZombieId;
        // A live target in range is kept before anything nearer is considered, so the aim doesn't
        // jump between zombies. The idle and aggro filters are not applied to it.
        if (_registry.Resolve(existingTarget) is >= 0 and var index
            && !_registry.IsDead(index)
            && Vector3.DistanceSquared(_registry.Zombies[index].Position, srcPos) < range * range)
            return existingTarget;

        // This distance is fixed, so it holds even when the shooter's range is shorter.
        var nearest = GetNearestZombieId(srcPos, VeryNear);
        if (nearest != ZSystem.InvalidZombieId)
            return nearest;

        var distance = Vector3.Distance(srcPos, targetLocation);
        // Half the way to the destination, held between range and twice range. With range 10, a
        // distance of 10 gives 10, 30 gives 15 and 100 gives 20. The negated comparison also sends
        // a NaN distance to the upper limit.
        var reach = !(distance / 2 <= 2 * range) ? 2 * range : Math.Max(distance / 2, range);
        var filter = new NearestFilter
        {
            Range = reach, SourcePosition = srcPos, SourceRange = reach, IncludeIdle = includeNonAggro, IncludeNonAggro = includeNonAggro,
        };
        // The point on the way that lies reach from the shooter, or the destination itself if
        // nearer. With range 10 and distance 100 it is a fifth of the way. The division runs only
        // when distance exceeds reach.
        var ahead = distance > reach ? srcPos + (targetLocation - srcPos) * (reach / distance) : targetLocation;
        nearest = GetNearestZombieId(ahead, filter);
        // The fallback keeps the same filter around the shooter, so it can return a zombie up to
        // twice range away.
        return nearest != ZSystem.InvalidZombieId ? nearest : GetNearestZombieId(srcPos, filter);
    }
}
