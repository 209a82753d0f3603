using Kelmora.Foundation;

namespace Kelmora.Mathematics;

/// <summary>
/// A ground polygon with a soft border between an inner and an outer outline. Zones, cameras and streamed scenes fade
/// in across the border.
/// </summary>
public partial class PolygonGradient2D : Polygon2DBase
{
    /// <summary>Is told when the nodes of a gradient polygon change.</summary>
    public new interface IWatcher
    {
        void NotifyChanged(PolygonGradient2D polygon);
    }

    public Node[] Nodes =
    [
        new(new Vector2(-1, 1)),
        new(new Vector2(1, 1)),
        new(new Vector2(1, -1)),
        new(new Vector2(-1, -1)),
    ];

    private readonly List<IWatcher> _watchers = [];

    public void RegisterWatcher(IWatcher watcher, bool enable) => WatcherList.Register(_watchers, watcher, enable);

    public override void NotifyNodesChanged()
    {
        base.NotifyNodesChanged();
        WatcherList.Tell(_watchers, this, static (watcher, polygon) => watcher.NotifyChanged(polygon));
    }

    public override Rect GetBounds() => GetBounds_In(Nodes, Transform.LocalToWorld);
    public override Rect GetBounds_Local() => GetBounds_Local(Nodes);
    public override Rect GetBoundsInner_Local() => GetBoundsInner_Local(Nodes);

    /// <summary>The bounds in the local ground plane of another transform.</summary>
    public Rect GetBounds_Local(Transform toTrans) => GetBounds_In(Nodes, toTrans.WorldToLocal * Transform.LocalToWorld);

    public static Rect GetBounds_Local(Node[] nodes) => GetBounds_In(nodes, Matrix.Identity);

    public static Rect GetBoundsInner_Local(Node[] nodes)
    {
        var bounds = StartRect;
        foreach (ref readonly var node in nodes.AsSpan())
            bounds = bounds.ExpandToInclude(node.Position);
        return bounds;
    }

    public override float GetSignedDistanceSquaredTo(Vector3 wpos)
    {
        var nearest = GetNearest(wpos);
        return nearest.IsValid
            ? Signed(nearest, Vector3.DistanceSquared(wpos, ToWorld(nearest.GetPositionLocal())))
            : float.MaxValue;
    }

    public override float GetSignedDistanceSquaredTo_Local(Vector2 lpos)
    {
        var nearest = GetNearest_Local(lpos);
        return nearest.IsValid
            ? Signed(nearest, Vector2.DistanceSquared(lpos, nearest.GetPositionLocal()))
            : float.MaxValue;
    }

    /// <summary>Does nothing, because this kind of polygon has no cache.</summary>
    public void RecomputeCache() => ComputeNodeExtras(Nodes);

    public static void ComputeNodeExtras(Node[] nodes)
    {
    }

    /// <summary>Reverses the order of the nodes, without telling the watchers.</summary>
    public void ReverseNoides() => Nodes = Reversed(Nodes);

    public override int GetHashCode()
    {
        var hash = 0;
        foreach (ref readonly var node in Nodes.AsSpan())
            hash = unchecked(hash + HashOf(node.Position));
        return hash;
    }

    private static Rect GetBounds_In(Node[] nodes, in Matrix matrix)
    {
        if (nodes.Length == 0)
            return default;
        var bounds = StartRect;
        foreach (ref readonly var node in nodes.AsSpan())
            bounds = bounds.ExpandToInclude(ToGround(matrix, node.Position)).ExpandToInclude(ToGround(matrix, node.EndPoint));
        return bounds;
    }

    private static float Signed(in SurfacePoint point, float dst2)
    {
        if (point.InterpolationY is > 0 and < 1)
            return 0;
        return point.IsInternal ? -dst2 : dst2;
    }
}
