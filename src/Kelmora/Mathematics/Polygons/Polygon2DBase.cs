using Kelmora.Foundation;

namespace Kelmora.Mathematics;

/// <summary>
/// An area of the map: a closed outline in the local ground plane of its object. A 2D point (x, y) is the local point
/// (x, 0, y). The nodes run clockwise when seen from above.
/// </summary>
public abstract class Polygon2DBase : Component, IPolygon2D
{
    /// <summary>Is told when the nodes of a polygon change.</summary>
    public interface IWatcher
    {
        void NotifyChanged(Polygon2DBase polygon);
    }

    // An inside-out rectangle, from which a rectangle around points is built one point at a time.
    protected internal static readonly Rect StartRect = new(10000, 10000, -20000, -20000);

    private readonly List<IWatcher> _watchers = [];

    public abstract Rect GetBounds();
    public abstract Rect GetBounds_Local();
    public abstract Rect GetBoundsInner_Local();
    public abstract float GetSignedDistanceSquaredTo(Vector3 wpos);
    public abstract float GetSignedDistanceSquaredTo_Local(Vector2 lpos);

    public virtual bool GetContains(Vector3 wpos) => GetSignedDistanceSquaredTo(wpos) <= 0;
    public virtual bool GetContains_Local(Vector2 lpos) => GetSignedDistanceSquaredTo_Local(lpos) <= 0;

    public void RegisterWatcher(IWatcher watcher, bool enable) => WatcherList.Register(_watchers, watcher, enable);

    /// <summary>Tells the watchers about new nodes. Has to be called after every change of the nodes.</summary>
    public virtual void NotifyNodesChanged() =>
        WatcherList.Tell(_watchers, this, static (watcher, polygon) => watcher.NotifyChanged(polygon));

    /// <summary>Whether the segment crosses the ray from the origin towards +x.</summary>
    public static bool CrossesPointsRight(Vector2 p1, Vector2 p2)
    {
        if (p1.Y < 0 == p2.Y < 0)
            return false;
        var t = Math.Clamp(-p1.Y / (p2.Y - p1.Y), 0, 1);
        return p1.X + (p2.X - p1.X) * t > 0;
    }

    protected static void CheckNearest(Vector2 spos, Vector2 lpos, ref Vector2 nearest, ref float nearestDst2)
    {
        var dst2 = Vector2.DistanceSquared(spos, lpos);
        if (!(dst2 < nearestDst2))
            return;
        nearest = spos;
        nearestDst2 = dst2;
    }

    protected internal static int HashOf(Vector2 position) => position.X.GetHashCode() ^ (position.Y.GetHashCode() << 2);

    /// <summary>A copy of the nodes in the opposite order.</summary>
    protected internal static T[] Reversed<T>(T[] nodes)
    {
        T[] reversed = [.. nodes];
        Array.Reverse(reversed);
        return reversed;
    }

    protected Vector2 ToLocal(Vector3 wpos) => Transform.PointToLocal(wpos).XZ();

    protected Vector3 ToWorld(Vector2 lpos) => Transform.PointToWorld(lpos.AppendY(0));

    /// <summary>Transforms a polygon point by a matrix, and returns its ground position there.</summary>
    protected static Vector2 ToGround(in Matrix matrix, Vector2 lpos) => matrix.Point(lpos.AppendY(0)).XZ();
}
