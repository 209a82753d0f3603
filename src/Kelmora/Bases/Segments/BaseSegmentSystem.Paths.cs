using System.Runtime.InteropServices;
using Kelmora.Foundation;
using Kelmora.Missions;
using Kelmora.Terrain;

namespace Kelmora.Bases;

// Paths for people, between bases and around them.
public sealed partial class BaseSegmentSystem
{
    private const float SnapRange = 10;

    // Paths around a danger keep this many metres outside its range.
    private const float Margin = 1;

    private readonly List<Vector3> _corners = [];
    private readonly List<Vector3> _around = [];
    private readonly List<Vector3> _dangers = [];
    private readonly List<ResolvedPath.Point> _points = [];

    /// <summary>
    /// Computes a path that ignores fences. When the goal can't be reached, the path ends as near to it as possible.
    /// </summary>
    public ResolvedPath ComputePathNoFences(Vector3 from, Vector3 to)
    {
        _points.Clear();
        AppendPath(from, to, -1);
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
