using Kelmora.Foundation;

namespace Kelmora.Mathematics;

/// <summary>
/// A ground polygon with rounded corners: each node is a circle, and the outline runs along the
/// tangents between them. Build areas and terrain edits fill it row by row.
/// </summary>
public partial class PolygonSmooth2D : Polygon2DBase
{
    /// <summary>Is told when the nodes of a smooth polygon change.</summary>
    public new interface IWatcher
    {
        void NotifyChanged(PolygonSmooth2D polygon);
    }

    public Node[] Nodes = CreateSquare();

    private readonly List<IWatcher> _watchers = [];

    public void RegisterWatcher(IWatcher watcher, bool enable) => WatcherList.Register(_watchers, watcher, enable);

    public override void NotifyNodesChanged()
    {
        // The cache is updated first, because the watchers use it.
        RecomputeCache();
        base.NotifyNodesChanged();
        WatcherList.Tell(_watchers, this, static (watcher, polygon) => watcher.NotifyChanged(polygon));
    }

    public void RecomputeCache() => ComputeNodeExtras(Nodes);

    /// <summary>Reverses the order of the nodes, without telling the watchers.</summary>
    public void ReverseNoides()
    {
        Nodes = Reversed(Nodes);
        RecomputeCache();
    }

    public override Rect GetBounds() => GetBounds_In(Nodes, Transform.LocalToWorld);
    public override Rect GetBounds_Local() => GetBounds_Local(Nodes);
    public override Rect GetBoundsInner_Local() => GetBoundsInner_Local(Nodes);

    /// <summary>The bounds in the local ground plane of another transform; radii are not scaled.</summary>
    public Rect GetBounds_Local(Transform toTrans) =>
        GetBounds_In(Nodes, toTrans.WorldToLocal * Transform.LocalToWorld);

    public static Rect GetBounds_Local(Node[] nodes) => GetBounds_In(nodes, Matrix.Identity);

    public static Rect GetBoundsInner_Local(Node[] nodes)
    {
        var bounds = StartRect;
        foreach (ref readonly var node in nodes.AsSpan())
            bounds = bounds.ExpandToInclude(node.Position);
        return bounds;
    }

    /// <summary>0 inside, otherwise the squared distance to the polygon of node positions.</summary>
    public override float GetSignedDistanceSquaredTo(Vector3 wpos)
    {
        if (GetContains(wpos))
            return 0;
        var nearest = GetNearestInner(wpos);
        return nearest.IsValid ? Vector3.DistanceSquared(wpos, ToWorld(nearest.GetPositionLocal())) : float.MaxValue;
    }

    public override float GetSignedDistanceSquaredTo_Local(Vector2 lpos)
    {
        if (GetContains_Local(lpos))
            return 0;
        var nearest = GetNearestInner_Local(lpos);
        return nearest.IsValid ? Vector2.DistanceSquared(lpos, nearest.GetPositionLocal()) : float.MaxValue;
    }

    /// <summary>A hash of the nodes, which changes when they are edited.</summary>
    public override int GetHashCode()
    {
        var hash = new HashCode();
        foreach (ref readonly var node in Nodes.AsSpan())
        {
            hash.Add(node.Position);
            hash.Add(node.Radius);
        }

        return hash.ToHashCode();
    }

    internal static Node[] CreateSquare() =>
        [new(new Vector2(-1, 1)), new(new Vector2(1, 1)), new(new Vector2(1, -1)), new(new Vector2(-1, -1))];

    internal static Rect GetBounds_In(Node[] nodes, in Matrix matrix)
    {
        if (nodes.Length == 0)
            return default;
        var bounds = StartRect;
        foreach (ref readonly var node in nodes.AsSpan())
        {
            Vector2 centre = ToGround(matrix, node.Position), radius = new(node.Radius);
            bounds = bounds.ExpandToInclude(Rect.FromMinMax(centre - radius, centre + radius));
        }

        return bounds;
    }
}
