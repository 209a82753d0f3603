using Kelmora.Terrain;

namespace Kelmora.Bases;

// Ways for people, between bases and around them.
public sealed partial class BaseSegmentSystem
{
    private const float SnapRange = 10;

    private readonly List<Vector3> _corners = [];
    private readonly List<ResolvedPath.Point> _points = [];

    /// <summary>A way as if there were no fences. Where none leads to the goal, it ends as near to it as one can get.</summary>
    public ResolvedPath ComputePathNoFences(Vector3 from, Vector3 to)
    {
        _points.Clear();
        AppendPath(from, to, -1);
        return ClosePath(to);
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
        if (!land.FindPath(from, to, NavAgent.Human, _corners)
            && !(land.FindNearest(from, to, NavAgent.Human, out nearest) && land.FindPath(from, nearest, NavAgent.Human, _corners)))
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
