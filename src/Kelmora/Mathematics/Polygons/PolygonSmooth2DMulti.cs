/*
 * Keeps several rounded outlines in one component and answers bounds, nearest-point and
 * containment queries over them with the static methods of PolygonSmooth2D. Tangent directions and
 * bounds are stored, so after an edit of the nodes, NotifyNodesChanged must run before the next
 * query, or RecomputeCache if the watchers need not know. The nearest searches pass one squared
 * distance from outline to outline. A null Polygons is looped over as an empty span, while a
 * lookup by index throws.
 */
using Kelmora.Foundation;

namespace Kelmora.Mathematics;

/// <summary>Several smooth outlines in one component.</summary>
public class PolygonSmooth2DMulti : Component
{
    /// <summary>Is told which outline has changed.</summary>
    public interface IWatcher
    {
        void NotifyChanged(PolygonSmooth2DMulti polygon, int polygonId);
    }

    /// <summary>One outline with its bounds, which <see cref="RecomputeCache"/> fills in.</summary>
    public record struct Polygon(PolygonSmooth2D.Node[] Nodes, Rect BoundsLocal = default, Rect BoundsInnerLocal = default);

    public Polygon[]? Polygons;

    private readonly List<IWatcher> _watchers = [];

    protected override void OnEnable()
    {
        // An assigned array is kept, even an empty one.
        Polygons ??= [new Polygon(PolygonSmooth2D.CreateSquare())];
        RecomputeCache();
    }

    public void RegisterWatcher(IWatcher watcher, bool enable) => WatcherList.Register(_watchers, watcher, enable);

    public void NotifyNodesChanged(int polygonId)
    {
        // Updates every outline, not just the changed one, and comes first so that the watchers
        // see current tangents and bounds.
        RecomputeCache();
        // The tuple carries the component and the index as state, since a static lambda cannot
        // capture them.
        WatcherList.Tell(_watchers, (this, polygonId),
            static (watcher, changed) => watcher.NotifyChanged(changed.Item1, changed.polygonId));
    }

    public void RecomputeCache()
    {
        // Iterating by reference makes the bounds land in the array rather than in a copy.
        foreach (ref var polygon in Polygons.AsSpan())
        {
            PolygonSmooth2D.ComputeNodeExtras(polygon.Nodes);
            polygon.BoundsInnerLocal = PolygonSmooth2D.GetBoundsInner_Local(polygon.Nodes);
            polygon.BoundsLocal = PolygonSmooth2D.GetBounds_Local(polygon.Nodes);
        }
    }

    /// <summary>
    /// Begin and end of each corner trade places, so the cache has to be rebuilt. The watchers are
    /// not told.
    /// </summary>
    public void ReverseNoides()
    {
        foreach (ref var polygon in Polygons.AsSpan())
            polygon.Nodes = Polygon2DBase.Reversed(polygon.Nodes);
        RecomputeCache();
    }

    /// <param name="polygonId">The index of an outline, or -1 for all.</param>
    public Rect GetBounds_Local(int polygonId)
    {
        if (polygonId >= 0)
            return Polygons![polygonId].BoundsLocal;
        var bounds = Polygon2DBase.StartRect;
        foreach (ref readonly var polygon in Polygons.AsSpan())
            bounds = bounds.ExpandToInclude(polygon.BoundsLocal);
        return bounds;
    }

    /// <param name="polygonId">The index of an outline, or -1 for all.</param>
    public Rect GetBoundsInner_Local(int polygonId)
    {
        if (polygonId >= 0)
            return Polygons![polygonId].BoundsInnerLocal;
        var bounds = Polygon2DBase.StartRect;
        foreach (ref readonly var polygon in Polygons.AsSpan())
            bounds = bounds.ExpandToInclude(polygon.BoundsInnerLocal);
        return bounds;
    }

    /// <summary>
    /// Needs a real index, as -1 does not stand for all here. The stored bounds are not used; the
    /// rectangle is computed from the nodes on each call.
    /// </summary>
    public Rect GetBounds_Local(int polygonId, Transform toTrans) =>
        PolygonSmooth2D.GetBounds_In(Polygons![polygonId].Nodes, toTrans.WorldToLocal * Transform.LocalToWorld);

    public Vector3 GetNearest(Vector3 pos) => Transform.PointToWorld(GetNearest_Local(ToLocal(pos)).AppendY(0));

    public Vector2 GetNearest_Local(Vector2 lpos)
    {
        Vector2 nearest = default;
        var nearestDst2 = float.MaxValue;
        foreach (ref readonly var polygon in Polygons.AsSpan())
        {
            var before = nearestDst2;
            var candidate = PolygonSmooth2D.GetNearest_Local(polygon.Nodes, lpos, ref nearestDst2);
            // An outline that comes no closer returns zero, so its result counts just when the
            // shared distance went down. If the first outline leaves 9 and the second lowers it to
            // 4, the second one's point wins.
            if (nearestDst2 < before)
                nearest = candidate;
        }

        return nearest;
    }

    public PolygonSmooth2D.SurfacePoint GetNearestInner(Vector3 pos, bool modulateByRadius = false)
    {
        var lpos = ToLocal(pos);
        PolygonSmooth2D.SurfacePoint nearest = default;
        var nearestDst2 = float.MaxValue;
        foreach (ref readonly var polygon in Polygons.AsSpan())
        {
            var candidate = PolygonSmooth2D.GetNearestInner_Local(polygon.Nodes, lpos, ref nearestDst2, modulateByRadius);
            // Validity is enough here, because an outline that does not beat the shared distance
            // returns an invalid point. The point carries the node array of its outline, which
            // tells the caller which one won.
            if (candidate.IsValid)
                nearest = candidate;
        }

        return nearest;
    }

    public bool GetContains(Vector3 pos) => GetContains_Local(ToLocal(pos));

    /// <summary>
    /// The outlines form a union: one that lies inside another does not cut a hole.
    /// </summary>
    public bool GetContains_Local(Vector2 lpos)
    {
        foreach (ref readonly var polygon in Polygons.AsSpan())
        {
            if (PolygonSmooth2D.GetContains_Local(polygon.Nodes, lpos))
                return true;
        }

        return false;
    }

    public bool GetContainsInner(Vector3 pos) => GetContainsInner_Local(ToLocal(pos));

    public bool GetContainsInner_Local(Vector2 lpos)
    {
        foreach (ref readonly var polygon in Polygons.AsSpan())
        {
            if (PolygonSmooth2D.GetContainsInner_Local(polygon.Nodes, lpos))
                return true;
        }

        return false;
    }

    /// <summary>
    /// The height is dropped after the transform, so positions are flattened along the component's
    /// own up axis.
    /// </summary>
    private Vector2 ToLocal(Vector3 wpos) => Transform.PointToLocal(wpos).XZ();
}
