using Kelmora.Foundation;

namespace Kelmora.Terrain;

/// <summary>
/// Where units can walk, and how they get from one place to another. Heights follow the ground; distances are measured
/// on the plane. It is for the main thread only.
/// </summary>
public sealed partial class NavSurface
{
    // The longest step, in metres, that a walker takes without looking at the room.
    private const float LongestStep = 0.5f;
    private const int MostSteps = 1024;

    // Places this near to a border count as within it.
    private const float Slack = 0.002f;

    private const int MostPushes = 4;

    // A walker that gains less than this share of a step stands still.
    private const float LeastGain = 0.05f;
    private const float FirstRange = 3;

    private readonly HTerrainSystem _terrain;
    private readonly NavClearance _clearance;

    public NavSurface(HTerrainSystem terrain)
    {
        _terrain = terrain;
        _clearance = new NavClearance(terrain);
    }

    /// <summary>Circles that only <see cref="NavAgent.Wary"/> keeps out of. The height of each is its radius.</summary>
    public void SetDangers(ReadOnlySpan<Vector3> dangers) => _clearance.SetDangers(dangers);

    public bool IsWalkable(Vector3 position, NavAgent agent)
    {
        _clearance.Refresh();
        return HasRoom(_clearance.Of(agent), position.XZ(), agent);
    }

    /// <summary>Finds the nearest place to stand on within the range.</summary>
    public bool Sample(Vector3 position, float range, NavAgent agent, out Vector3 nearest)
    {
        _clearance.Refresh();
        var room = _clearance.Of(agent);
        var place = position.XZ();
        var isFound = HasRoom(room, place, agent);
        for (var reach = MathF.Min(FirstRange, range); !isFound; reach = MathF.Min(reach * 2, range))
        {
            isFound = FindNearest(room, ref place, reach, agent);
            if (reach >= range)
                break;
        }
        nearest = isFound ? OnGround(place) : position;
        return isFound;
    }

    /// <summary>The point that a walker reaches when it heads straight for a place, sliding along borders.</summary>
    public Vector3 Move(Vector3 from, Vector3 to, NavAgent agent)
    {
        _clearance.Refresh();
        var room = _clearance.Of(agent);
        Vector2 place = from.XZ(), way = to.XZ() - place;
        var steps = Math.Clamp((int)MathF.Ceiling(way.Length() / LongestStep), 1, MostSteps);
        var step = way / steps;
        for (var i = 0; i < steps && Step(room, ref place, step, agent.Radius); i++)
        {
        }
        return OnGround(place);
    }

    /// <summary>Finds where a straight way meets a border, and which way leads back from it; false when it meets none.</summary>
    public bool Raycast(Vector3 from, Vector3 to, NavAgent agent, out Vector3 border, out Vector3 normal)
    {
        _clearance.Refresh();
        var room = _clearance.Of(agent);
        Vector2 start = from.XZ(), way = to.XZ() - start;
        normal = default;
        var isHit = !IsOpen(room, start, start + way, agent, out var share);
        border = OnGround(start + way * share);
        if (isHit)
        {
            _clearance.Get(room, start + way * MathF.Min(1, share + Slack), out var slope);
            normal = slope.Unit().Y(0);
        }
        return isHit;
    }

    /// <summary>The point of the ground above or below a position.</summary>
    public Vector3 OnGround(Vector3 position) => OnGround(position.XZ());

    private Vector3 OnGround(Vector2 place)
    {
        if (!_clearance.Find(place, out var triangle))
            return new(place.X, _terrain.GetHeightAt(new(place.X, 0, place.Y)), place.Y);
        ref readonly var heights = ref _terrain.HeightMap.HeightCells;
        return new(place.X, triangle.Blend(heights[triangle.A].FloatHeight, heights[triangle.B].FloatHeight, heights[triangle.C].FloatHeight), place.Y);
    }

    private bool HasRoom(float[] room, Vector2 place, NavAgent agent) => _clearance.Get(room, place) >= agent.Radius - Slack;

    /// <summary>Takes one short step, and pushes it back to the border where it leads beyond. False when it leads nowhere.</summary>
    private bool Step(float[] room, ref Vector2 place, Vector2 step, float radius)
    {
        var next = place + step;
        var free = _clearance.Get(room, next, out var slope);
        if (free >= radius)
        {
            place = next;
            return true;
        }
        for (var i = 0; free < radius && i < MostPushes; i++)
        {
            var steepness = slope.LengthSquared();
            if (steepness < 1e-6f)
                break;
            next += slope * ((radius + Slack * 0.5f - free) / steepness);
            free = _clearance.Get(room, next, out slope);
        }

        var gained = next - place;
        var had = _clearance.Get(room, place);
        // A walker inside a wall may leave it. In a corner it stands still, instead of trembling from side to side.
        var isBetter = had < radius - Slack
            ? free > had
            : free >= radius - Slack && Vector2.Dot(gained, step) >= LeastGain * step.LengthSquared();
        if (!isBetter || gained.LengthSquared() > 4 * LongestStep * LongestStep)
            return false;
        place = next;
        return true;
    }

    /// <summary>Whether a straight way has room all along; if not, at which share of it the room ends.</summary>
    private bool IsOpen(float[] room, Vector2 from, Vector2 to, NavAgent agent, out float share)
    {
        var radius = agent.Radius - Slack;
        var way = to - from;
        var crossings = new NavCrossings(_clearance.ToSkewed(from), _clearance.ToSkewed(to));
        share = 0;
        var free = _clearance.Get(room, from);
        if (free < radius)
            return false;
        while (share < 1)
        {
            var next = crossings.Next();
            var nextFree = _clearance.Get(room, from + way * next);
            if (nextFree < radius)
            {
                share += (next - share) * (free - radius) / (free - nextFree);
                return false;
            }
            (share, free) = (next, nextFree);
        }
        return true;
    }

    private bool FindNearest(float[] room, ref Vector2 place, float range, NavAgent agent)
    {
        var (left, right, first, last) = _clearance.GetRange(place, range + _clearance.CellSize);
        var nearest = place;
        var best = range * range;
        var isFound = false;
        for (var row = first; row <= last; row++)
            for (var column = left; column <= right; column++)
            {
                var cell = column + row * _clearance.Width;
                if (room[cell] < agent.Radius)
                    continue;
                var centre = _clearance.GetCentre(cell);
                var distance = Vector2.Distance(centre, place) - _clearance.CellSize;
                if (distance > 0 && distance * distance > best)
                    continue;
                // Goes from the free cell toward the place, as far as there is room.
                IsOpen(room, centre, place, agent, out var share);
                var border = Vector2.Lerp(centre, place, share);
                var way = Vector2.DistanceSquared(border, place);
                if (way > best)
                    continue;
                nearest = border;
                best = way;
                isFound = true;
            }
        place = nearest;
        return isFound;
    }
}
