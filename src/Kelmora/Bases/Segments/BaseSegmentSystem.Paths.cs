using System.Runtime.InteropServices;
using Kelmora.Foundation;
using Kelmora.Missions;
using Kelmora.Terrain;
using Kelmora.Units;

namespace Kelmora.Bases;

// Paths for people, between bases and around them.
public sealed partial class BaseSegmentSystem
{
    private const float SnapRange = 10;

    // Paths around a danger keep this many metres outside its range.
    private const float Margin = 1;

    // Units that stay together may have ways this many metres apart.
    private const float MostApart = 3;

    private readonly List<Vector3> _corners = [];
    private readonly List<Vector3> _around = [];
    private readonly List<Vector3> _dangers = [];
    private readonly List<ResolvedPath.Point> _points = [];

    /// <summary>
    /// Computes a path that ignores fences. When the goal can't be reached, the path ends as near to it as possible.
    /// </summary>
    /// <param name="lead">The way of another unit with which this one stays together.</param>
    public ResolvedPath ComputePathNoFences(Vector3 from, Vector3 to, in PathWalker lead = default)
    {
        _points.Clear();
        AppendPath(from, to, -1);
        if (lead is { IsValid: true, IsAtEnd: false })
            FollowLead(from, to, lead.Path.Points.AsSpan()[lead.Iterator..]);
        return ClosePath(to);
    }

    /// <summary>
    /// Finds the corners of a path for people. The path keeps away from hostile turrets, from plants that sting, and from the
    /// sleepers around a dark base, unless it begins or ends within their range.
    /// </summary>
    public bool FindWay(Vector3 from, Vector3 to, List<Vector3> corners)
    {
        if (World?.Navigation is not { } land || !land.FindPath(from, to, NavAgent.Human, corners))
            return false;
        _dangers.Clear();
        foreach (var segment in BaseSegments)
        {
            if (!segment.IsPowered)
                Avoid(segment.Position, segment.Configuration.CrowdRange, corners);
            foreach (var structure in segment.Structures)
                Avoid(structure.Position, GetHostileRange(structure), corners);
        }
        foreach (var entity in World.Entities)
            if (entity is EBloomSporePlant { IsLive: true, IsActivated: false } plant)
                Avoid(plant.Position, plant.TriggerRadius, corners);
        if (_dangers.Count == 0)
            return true;
        land.SetDangers(CollectionsMarshal.AsSpan(_dangers));
        for (var i = 1; i < corners.Count; i++)
            if (land.Raycast(corners[i - 1], corners[i], NavAgent.Wary, out _, out _))
            {
                if (land.FindPath(corners[0], corners[^1], NavAgent.Wary, _around))
                {
                    // The way around may begin and end a step beside the old path, so the old ends stay.
                    corners.RemoveRange(1, corners.Count - 2);
                    corners.InsertRange(1, _around);
                }
                return true;
            }
        return true;
    }

    private void Avoid(Vector3 place, float range, List<Vector3> corners)
    {
        if (range > 0 && Vector2.Distance(corners[0].XZ(), place.XZ()) >= range && Vector2.Distance(corners[^1].XZ(), place.XZ()) >= range)
            _dangers.Add(place with { Y = range + Margin });
    }

    /// <summary>Adds the path from one place to another. Its last corner holds the id of an object.</summary>
    private void AppendPath(Vector3 from, Vector3 to, int objectId)
    {
        if (World?.Navigation is not { } land)
            return;
        if (land.Sample(from, SnapRange, NavAgent.Human, out var nearest))
            from = nearest;
        if (land.Sample(to, SnapRange, NavAgent.Human, out nearest))
            to = nearest;
        if (!FindWay(from, to, _corners)
            && !(land.FindNearest(from, to, NavAgent.Human, out nearest) && FindWay(from, nearest, _corners)))
            return;
        for (var i = 0; i < _corners.Count; i++)
            _points.Add(new(_corners[i], i == _corners.Count - 1 ? objectId : -1));
    }

    /// <summary>
    /// Where the new path would part from the way of another unit, replaces it by that way, from its next corner to its last one. The short
    /// stretches before and after may touch a danger that the way avoids: to go round it could lead off the way.
    /// </summary>
    private void FollowLead(Vector3 from, Vector3 to, ReadOnlySpan<ResolvedPath.Point> way)
    {
        // The unit may be ahead, and past some of the corners.
        while (way.Length > 2
            && Ground.DistanceSqr(from, way[1].Position, way[2].Position) < Ground.DistanceSqr(from, way[0].Position, way[1].Position))
            way = way[1..];
        var own = CollectionsMarshal.AsSpan(_points);
        if (way.Length < 3 || !Leaves(own, way) && !Leaves(way, own) || World?.Navigation is not { } land
            || !land.FindPath(from, way[1].Position, NavAgent.Human, _corners) || !land.FindPath(way[^2].Position, to, NavAgent.Human, _around))
            return;
        _points.Clear();
        _points.AddRange(_corners.ConvertAll(static corner => new ResolvedPath.Point(corner, -1)));
        _points.AddRange(way[2..^1]);
        _points.AddRange(_around.ConvertAll(static corner => new ResolvedPath.Point(corner, -1)));
    }

    /// <summary>Whether a path has a corner that is far from another path.</summary>
    private static bool Leaves(ReadOnlySpan<ResolvedPath.Point> path, ReadOnlySpan<ResolvedPath.Point> other)
    {
        for (var i = 1; i < path.Length - 1; i++)
        {
            var nearest = float.PositiveInfinity;
            for (var k = 1; k < other.Length; k++)
                nearest = MathF.Min(nearest, Ground.DistanceSqr(path[i].Position, other[k - 1].Position, other[k].Position));
            if (nearest > MostApart * MostApart)
                return true;
        }
        return false;
    }

    private ResolvedPath ClosePath(Vector3 to)
    {
        if (_points.Count == 0)
            return default;
        var points = new NativeArray<ResolvedPath.Point>(_points.Count);
        for (var i = 0; i < _points.Count; i++)
            points[i] = _points[i];
        return new ResolvedPath { Points = points, Destination = to };
    }
}
