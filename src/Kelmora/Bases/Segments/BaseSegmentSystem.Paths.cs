using Kelmora.Terrain;

namespace Kelmora.Bases;

// Ways for people, between bases and around them.
public sealed partial class BaseSegmentSystem
{
    private const float SnapRange = 10;

    // From the middle of a base whose turrets shoot at people: there they are out of reach.
    private const float Around = 24;
    private const float OutOfReach = 1;
    private const float Stride = 3;

    private readonly List<Vector3> _corners = [];
    private readonly List<Vector3> _first = [];
    private readonly List<Vector3> _second = [];
    private readonly List<ResolvedPath.Point> _points = [];

    /// <summary>A way as if there were no fences. Where none leads to the goal, it ends as near to it as one can get.</summary>
    public ResolvedPath ComputePathNoFences(Vector3 from, Vector3 to)
    {
        _points.Clear();
        AppendPath(from, to, -1);
        return ClosePath(to);
    }

    /// <summary>The corners of a way for people. It keeps away from turrets that shoot at them, unless it begins or ends there.</summary>
    public bool FindWay(Vector3 from, Vector3 to, List<Vector3> corners)
    {
        if (World?.Navigation is not { } land || !land.FindPath(from, to, NavAgent.Human, corners))
            return false;
        if (FindGuard(corners, out _) is not { } guard || GetIsShotAt(from, OutOfReach) || GetIsShotAt(to, OutOfReach))
            return true;
        var (way, shortest) = (to - from, float.MaxValue);
        var aside = new Vector3(-way.Z, 0, way.X).Unit() * Around;
        foreach (var side in (ReadOnlySpan<Vector3>)[aside, -aside])
        {
            if (!land.Sample(guard.Position + side, SnapRange, NavAgent.Human, out var beside)
                || !land.FindPath(from, beside, NavAgent.Human, _first) || !land.FindPath(beside, to, NavAgent.Human, _second))
                continue;
            _first.AddRange(_second);
            if (FindGuard(_first, out var length) is not null || length >= shortest)
                continue;
            shortest = length;
            corners.Clear();
            corners.AddRange(_first);
        }
        return true;
    }

    /// <summary>The first base on the way whose turrets reach it.</summary>
    private BaseSegment? FindGuard(List<Vector3> way, out float length)
    {
        length = 0;
        for (var i = 1; i < way.Count; i++)
        {
            var (start, end) = (way[i - 1], way[i]);
            var distance = Vector3.Distance(start, end);
            length += distance;
            for (var gone = 0f; gone < distance; gone += Stride)
                if (FindGuard(Vector3.Lerp(start, end, gone / distance), OutOfReach) is { } guard)
                    return guard;
        }
        return null;
    }

    /// <summary>The last corner is marked with an object.</summary>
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
