/*
 * Searches the road graph depth first from each segment where this base may create attackers, and
 * turns each arrival into a route. OnFrame runs the search when _paths is null and keeps the
 * result until OnDisable drops it. A route stores only its first segment and a seed for its turns,
 * so Walk and GetLengthOutOfSight must use up the seed from that same segment. UpdatePathSkips
 * refreshes LengthSkip in place before attackers are planned or created.
 */
using Kelmora.Input;
using Kelmora.Mathematics;

namespace Kelmora.Zombies;

// Finds all ways along the roads of the horde that lead to the base.
public partial class ZC_BaseDirector
{
    // The routes, the shortest first.
    private RegisteredPath[]? _paths;

    /// <summary>
    /// Empty while there are no routes yet, since a null array converts to an empty span.
    /// </summary>
    public ReadOnlySpan<RegisteredPath> Paths => _paths;

    private SplineBaseNative Roads => Director!.PathBehaviour!.NativeSpline;

    /// <summary>Finds every way from a place where attackers are created to the first one from which they attack.</summary>
    private RegisteredPath[] FindRoutes()
    {
        var found = new List<RegisteredPath>();
        var walking = Director!.PathBehaviour!;
        var bit = ZombiePathing.GetBaseBit(Segment!.SegmentId);
        var isLooped = false;
        // The mask belongs to the node at a segment's end, so a route begins with the segment that
        // leads to a whitelisted node.
        for (var start = 0; start < Roads.Segments.Length; start++)
            if ((walking.GetNodeMeta(Roads.Segments[start].ToNodeId).SpawnWhitelistMask & bit) != 0)
                FindRoutes(start, found, walking, bit, ref isLooped);
        if (isLooped)
            Log.Warning("The roads of the horde lead back to themselves", this);
        // Schedule takes the last route as the longest, and planned attackers keep an index into
        // this order.
        found.Sort(static (a, b) => a.TotalDuration.CompareTo(b.TotalDuration));
        return [.. found];
    }

    private void FindRoutes(int start, List<RegisteredPath> found, ZB_DirectorPath walking, ulong bit, ref bool isLooped)
    {
        // A stack of the present way, where Choice is the branch being tried. If A leads to B and
        // C, (A,0)(B,0) becomes (A,1) once B is done, then (A,1)(C,0).
        var way = new List<(int Segment, int Choice)> { (start, 0) };
        while (way.Count > 0)
        {
            var (segment, choice) = way[^1];
            ref readonly var road = ref Roads.Segments[segment];
            var isThere = choice == 0 && (walking.GetNodeMeta(road.ToNodeId).AttackBaseMask & bit) != 0;
            if (isThere)
                found.Add(CreateRoute(way));
            if (!isThere && choice < road.NextSegments.length)
            {
                var next = road.NextSegments.start + choice;
                // A way that comes back to itself ends there; otherwise the search would never end.
                if (!way.Exists(step => step.Segment == next))
                {
                    way.Add((next, 0));
                    continue;
                }
                isLooped = true;
                way[^1] = (segment, choice + 1);
                continue;
            }
            // The segment has arrived or has no branch left, so the one before it turns to its
            // next branch.
            way.RemoveAt(way.Count - 1);
            if (way.Count > 0)
                way[^1] = (way[^1].Segment, way[^1].Choice + 1);
        }
    }

    private RegisteredPath CreateRoute(List<(int Segment, int Choice)> way)
    {
        var route = new RegisteredPath { SegmentId = way[0].Segment, StartRange = Roads.Segments[way[0].Segment].Distance };
        // The seed is a mixed-radix number with the first fork lowest: choice 1 of 2, then choice
        // 2 of 3, gives 1 + 2 * 2 = 5.
        uint branches = 1;
        foreach (var (segment, choice) in way)
        {
            route.Length += Roads.Segments[segment].Distance;
            route.Seed += (uint)choice * branches;
            branches *= (uint)Math.Max(Roads.Segments[segment].NextSegments.length, 1);
        }
        return route;
    }

    /// <summary>The place at a distance along a route.</summary>
    private SplineBaseNative.Walker Walk(in RegisteredPath route, float distance)
    {
        var walker = new SplineBaseNative.Walker(route.SegmentId, 0);
        var seed = route.Seed;
        while (!Roads.Advance(ref walker, ref distance)
            && Roads.AdvanceToNextSegment(ref walker, Roads.ConsumeSeed(walker.SegmentI, ref seed))) { }
        return walker;
    }

    /// <summary>Measures how far along each route zombies can be created without being seen by the player.</summary>
    private void UpdatePathSkips()
    {
        var view = new Frustum4(CameraManager.FindMainCamera());
        foreach (ref var route in _paths.AsSpan())
            route.LengthSkip = GetLengthOutOfSight(route, view);
    }

    private float GetLengthOutOfSight(in RegisteredPath route, in Frustum4 view)
    {
        var length = 0f;
        var seed = route.Seed;
        // The roads may go on past the place of attack, so the route's length ends the loop too.
        for (var segmentId = route.SegmentId; length < route.Length;)
        {
            var road = Roads.Segments[segmentId];
            for (var i = road.Points.start; i < road.Points.end; i++)
            {
                length += Roads.Points[i].Distance;
                if (view.GetIsVisible(Roads.Points[i].Position))
                    return length;
            }
            if (!Roads.AdvanceToNextSegment(ref segmentId, Roads.ConsumeSeed(segmentId, ref seed)))
                break;
        }
        return MathF.Min(length, route.Length);
    }
}
