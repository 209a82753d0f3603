using Kelmora.Foundation;

namespace Kelmora.Mathematics;

/// <summary>
/// An authored network of paths: nodes that point to their next nodes, joined by curves.
/// Roads, fences and the horde's routes follow it with <see cref="Walker"/>s.
/// </summary>
public partial class SplineBase : Component
{
    /// <summary>Wants to know when the network changes.</summary>
    public interface IWatcher
    {
        void NotifyPathingChanged(SplineBase path);
    }

    /// <summary>How every link of the network is drawn.</summary>
    public enum InterpolationModes
    {
        /// <summary>A straight line.</summary>
        Linear = 0,

        /// <summary>An eased blend of the chord and both tangents.</summary>
        Bezier = 1,

        /// <summary>Straight, one arc, straight; on the ground.</summary>
        Rounded = 2,

        /// <summary>Two arcs of equal radius; on the ground.</summary>
        Circular = 3,
    }

    /// <summary>What the coordinates of the nodes mean.</summary>
    public enum Spaces
    {
        World = 0,
        Local = 1,
    }

    public Node[] Nodes = [];

    /// <summary>Nodes at which walkers may start; each has a next node.</summary>
    public int[] EntryPoints = [];

    /// <summary>Baked, one per link, node by node.</summary>
    public LinkCache[] LinkCaches = [];

    /// <summary>Baked shape values, found through <see cref="LinkCache.NodeCacheI"/>.</summary>
    public float[] CacheValues = [];

    public InterpolationModes InterpolationMode;
    public Spaces Space;

    private readonly List<IWatcher> _watchers = [];

    public void RegisterWatcher(IWatcher watcher, bool enable) => WatcherList.Register(_watchers, watcher, enable);

    public virtual void NotifyWatchers() =>
        WatcherList.Tell(_watchers, this, static (watcher, path) => watcher.NotifyPathingChanged(path));

    /// <summary>A walker at a random entry point.</summary>
    public Walker BeginWalker() => new(this, EntryPoints.SelectRandom());

    /// <summary>From spline space to the world.</summary>
    public Vector3 TransformPoint(Vector3 point) =>
        Space == Spaces.Local ? Transform.PointToWorld(point) : point;

    public Vector3 InverseTransformPoint(Vector3 point) =>
        Space == Spaces.Local ? Transform.PointToLocal(point) : point;

    public Vector3 TransformVector(Vector3 vector) =>
        Space == Spaces.Local ? Transform.VectorToWorld(vector) : vector;

    public Vector3 InverseTransformVector(Vector3 vector) =>
        Space == Spaces.Local ? Transform.VectorToLocal(vector) : vector;

    /// <summary>Changes with every edit of the nodes.</summary>
    public override int GetHashCode()
    {
        int hash = 0;
        foreach (ref readonly Node node in Nodes.AsSpan())
            hash = unchecked(hash + node.ComputeHash());
        return hash;
    }

    /// <summary>The direction to the right of another one on the ground.</summary>
    private static Vector2 Normal(Vector2 direction) => new(direction.Y, -direction.X);
}
