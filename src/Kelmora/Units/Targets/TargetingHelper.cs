/*
 * Picks the nearest target within a range and drops one that no longer qualifies. A search passes
 * its candidates one by one through TryUpdateTarget, which keeps the best so far and its squared
 * distance in the caller's two variables. Distances stay squared throughout, so ranges are squared
 * before they are compared.
 */
using Kelmora.Foundation;
using Kelmora.Zombies;

namespace Kelmora.Units;

/// <summary>Finds targets for everything that shoots by itself.</summary>
public sealed class TargetingHelper : Component
{
    /// <summary>The nearest object or zombie that can be damaged; at equal distance the zombie.</summary>
    public static GenericTarget FindNearestTarget(World world, Vector3 from, float range, bool includeNonAggro, bool includeIdle)
    {
        var nearest = GenericTarget.None;
        var distance = range * range;
        if (world.Targetables?.GetNearestDamageable(from, range) is Component thing)
            TryUpdateTarget(from, thing, ref nearest, ref distance);
        if (world is { ZombieSystem: { } zombies, ZombieMapSystem: { } map })
        {
            var zombie = map.GetNearestZombieId(from, new ZMapSystem.NearestFilter
            {
                Range = range,
                IncludeIdle = includeIdle,
                IncludeNonAggro = includeNonAggro,
                SourceRange = float.MaxValue,
            });
            // With range 10 the limit starts at 100; an object 6 away lowers it to 36, and a
            // zombie at 36 still replaces it. If no zombie was found, the candidate is None, which
            // has no position and is rejected.
            TryUpdateTarget(from, GenericTarget.FromZombieId(zombies, zombie), ref nearest, ref distance);
        }
        return nearest;
    }

    public static bool TryUpdateTarget(Vector3 from, GenericTarget candidate, ref GenericTarget nearest, ref float distanceSqr)
    {
        if (candidate.TryGetWorldPosition() is not { } position || Vector3.DistanceSquared(from, position) is var d && d > distanceSqr)
            return false;
        (nearest, distanceSqr) = (candidate, Vector3.DistanceSquared(from, position));
        return true;
    }

    /// <summary>Clears a target that is gone, dead or out of range.</summary>
    public static void ValidateTarget(ref TimedEvent<GenericTarget> target, Transform source, float range)
    {
        if (!target.IsSet)
            return;
        var value = target.Value;
        // A target exactly at the range is kept.
        if (!value.IsValid || !value.IsAlive || value.TryGetWorldPosition() is not { } position
            || Vector3.DistanceSquared(position, source.Position) > range * range)
            target.Clear();
    }
}
