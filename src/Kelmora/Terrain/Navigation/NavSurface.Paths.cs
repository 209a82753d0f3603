using System.Runtime.InteropServices;
using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

/// <summary>Finds ways round everything that lies between.</summary>
public partial class NavSurface
{
    /// <summary>The most corners that a path can have.</summary>
    public const int MostCorners = 256;

    // How many goals are remembered, with the ways that lead there.
    private const int MostFloods = 16;

    // An end of a path that lies this near to the surface, in metres, is moved onto it.
    private const float EndRange = 2;

    private const int TightenRounds = 2;
    private const int TightenSteps = 4;

    private readonly List<NavFlood> _floods = [];
    private readonly List<Vector2> _cells = [];
    private readonly List<Vector2> _corners = [];
    private long _uses;

    /// <summary>Finds a path while the game loads, because the first one takes longest.</summary>
    public void Prepare()
    {
        var size = _terrain.WorldSize.ToFloatVector2();
        FindPath((size * 0.4f).Y(0), (size * 0.6f).Y(0), NavAgent.Human, []);
    }

    /// <summary>Finds the corners of the way, start first and goal last. False when there is no way.</summary>
    public bool FindPath(Vector3 from, Vector3 to, NavAgent agent, List<Vector3> corners)
    {
        corners.Clear();
        if (!Sample(from, EndRange, agent, out from) || !Sample(to, EndRange, agent, out to))
            return false;
        var room = _clearance.Of(agent);
        Vector2 start = from.XZ(), goal = to.XZ();
        _corners.Clear();
        _corners.Add(start);
        if (!IsOpen(room, start, goal, agent, out _) && !FindCorners(room, start, goal, agent))
            return false;
        _corners.Add(goal);
        foreach (var corner in CollectionsMarshal.AsSpan(_corners)[..Math.Min(_corners.Count, MostCorners)])
            corners.Add(OnGround(corner));
        return true;
    }

    /// <summary>Finds the place nearest to a goal that can be walked to, as the goal itself may be walled in.</summary>
    public bool FindNearest(Vector3 from, Vector3 goal, NavAgent agent, out Vector3 nearest)
    {
        nearest = from;
        var room = _clearance.Of(agent);
        if (!Sample(from, EndRange, agent, out from) || FindCell(room, from.XZ(), agent) is var first && first < 0)
            return false;
        var (best, shortest) = (-1, float.MaxValue);
        foreach (var cell in GetFlood(first, agent, room).GetReached())
            if (Vector2.DistanceSquared(_clearance.GetCentre(cell), goal.XZ()) is var distance && distance < shortest)
                (best, shortest) = (cell, distance);
        nearest = OnGround(_clearance.GetCentre(best));
        return true;
    }

    /// <summary>Adds points to a path so that it keeps to the ground between its corners, for drawing it.</summary>
    public void FollowGround(List<Vector3> corners, float spacing, List<Vector3> points)
    {
        points.Clear();
        for (var i = 0; i < corners.Count; i++)
        {
            if (i > 0)
            {
                Vector2 from = corners[i - 1].XZ(), to = corners[i].XZ();
                var count = (int)(Vector2.Distance(from, to) / spacing);
                for (var step = 1; step < count; step++)
                    points.Add(OnGround(Vector2.Lerp(from, to, (float)step / count)));
            }
            points.Add(corners[i]);
        }
    }

    private bool FindCorners(float[] room, Vector2 start, Vector2 goal, NavAgent agent)
    {
        var first = FindCell(room, start, agent);
        var last = FindCell(room, goal, agent);
        if (first < 0 || last < 0)
            return false;
        var flood = GetFlood(last, agent, room);
        if (!flood.Reaches(first))
            return false;
        _cells.Clear();
        for (var cell = first; cell >= 0; cell = flood.GetNext(cell))
            _cells.Add(_clearance.GetCentre(cell));
        _cells.Add(goal);
        Shorten(room, agent);
        for (var round = 0; round < TightenRounds; round++)
            Tighten(room, goal, agent);
        return true;
    }

    /// <summary>The nearest corner with enough room of the triangle around a place, or -1. Nothing lies between the two.</summary>
    private int FindCell(float[] room, Vector2 place, NavAgent agent)
    {
        if (!_clearance.Find(place, out var triangle))
            return -1;
        var best = -1;
        var nearest = float.MaxValue;
        foreach (var cell in (ReadOnlySpan<int>)[triangle.A, triangle.B, triangle.C])
        {
            var distance = Vector2.DistanceSquared(_clearance.GetCentre(cell), place);
            if (room[cell] >= agent.Radius && distance < nearest)
                (best, nearest) = (cell, distance);
        }
        return best;
    }

    private NavFlood GetFlood(int goal, NavAgent agent, float[] room)
    {
        NavFlood? oldest = null;
        foreach (var flood in _floods)
        {
            if (flood.Goal == goal && flood.Agent == agent && flood.Version == _clearance.GetVersion(agent))
            {
                flood.LastUse = ++_uses;
                return flood;
            }
            if (oldest is null || flood.LastUse < oldest.LastUse)
                oldest = flood;
        }
        if (oldest is null || _floods.Count < MostFloods)
            _floods.Add(oldest = new NavFlood(_clearance.Width, _clearance.Height));
        oldest.Start(goal, agent, room, _clearance.GetVersion(agent));
        oldest.LastUse = ++_uses;
        return oldest;
    }

    /// <summary>Leads the way from each corner straight on to its farthest cell that is in sight.</summary>
    private void Shorten(float[] room, NavAgent agent)
    {
        var at = -1;
        while (_corners.Count < MostCorners)
        {
            var from = _corners[^1];
            var seen = at + 1;
            // Goes on in growing strides until something is in the way, then closer and closer to it.
            var stride = 1;
            while (seen + stride < _cells.Count && IsOpen(room, from, _cells[seen + stride], agent, out _))
            {
                seen += stride;
                stride *= 2;
            }
            for (; stride > 0; stride /= 2)
                if (seen + stride < _cells.Count && IsOpen(room, from, _cells[seen + stride], agent, out _))
                    seen += stride;
            if (seen >= _cells.Count - 1)
                return;
            _corners.Add(_cells[seen]);
            at = seen;
        }
    }

    /// <summary>Pulls each corner toward the straight line between its neighbours, as a string would.</summary>
    private void Tighten(float[] room, Vector2 goal, NavAgent agent)
    {
        for (var i = 1; i < _corners.Count; i++)
        {
            Vector2 before = _corners[i - 1], corner = _corners[i], after = i + 1 < _corners.Count ? _corners[i + 1] : goal;
            var way = after - before;
            var length = way.LengthSquared();
            var foot = length > 0 ? before + way * Scalar.Clamp01(Vector2.Dot(corner - before, way) / length) : before;
            float share = 0, step = 0.5f;
            for (var k = 0; k < TightenSteps; k++, step *= 0.5f)
            {
                var place = Vector2.Lerp(corner, foot, share + step);
                if (IsOpen(room, before, place, agent, out _) && IsOpen(room, place, after, agent, out _))
                    share += step;
            }
            _corners[i] = Vector2.Lerp(corner, foot, share);
        }
    }
}
