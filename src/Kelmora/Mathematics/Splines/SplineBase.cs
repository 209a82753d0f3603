using Kelmora.Foundation;

namespace Kelmora.Mathematics;

/// <summary>
/// A network of paths: nodes that are joined by straight or curved links. <see cref="Walker"/>s move along it, on
/// roads, fences and the routes of the sleepers.
/// </summary>
public partial class SplineBase : Component
{
    /// <summary>Is told when the network changes.</summary>
    public interface IWatcher
    {
        void NotifyPathingChanged(SplineBase path);
    }

    /// <summary>The shape of the links.</summary>
    public enum InterpolationModes
    {
        /// <summary>A straight line.</summary>
        Linear = 0,

        /// <summary>A curve that blends the straight line and the directions at both nodes.</summary>
        Bezier = 1,

        /// <summary>A straight line, an arc and another straight line, on the ground.</summary>
        Rounded = 2,

        /// <summary>Two arcs with the same radius, on the ground.</summary>
        Circular = 3,
    }

    /// <summary>Whether the nodes have coordinates of the world or of the spline's object.</summary>
    public enum Spaces
    {
        World = 0,
        Local = 1,
    }

    public Node[] Nodes = [];

    /// <summary>The ids of the nodes at which walkers may start. Each of them has a next node.</summary>
    public int[] EntryPoints = [];

    /// <summary>
    /// The lengths of all links, in the order of their nodes, set by <see cref="UpdateCacheValues"/>.
    /// </summary>
    public LinkCache[] LinkCaches = [];

    /// <summary>
    /// Numbers that describe the shapes of the links. <see cref="LinkCache.NodeCacheI"/> is a link's first.
    /// </summary>
    public float[] CacheValues = [];

    public InterpolationModes InterpolationMode;
    public Spaces Space;

    private readonly List<IWatcher> _watchers = [];

    public void RegisterWatcher(IWatcher watcher, bool enable) => WatcherList.Register(_watchers, watcher, enable);

    public virtual void NotifyWatchers() =>
        WatcherList.Tell(_watchers, this, static (watcher, path) => watcher.NotifyPathingChanged(path));

    /// <summary>A walker at a random entry point.</summary>
    public Walker BeginWalker() => new(this, EntryPoints.SelectRandom());

    /// <summary>Converts a point from spline space to the world.</summary>
    public Vector3 TransformPoint(Vector3 point) =>
        Space == Spaces.Local ? Transform.PointToWorld(point) : point;

    public Vector3 InverseTransformPoint(Vector3 point) =>
        Space == Spaces.Local ? Transform.PointToLocal(point) : point;

    public Vector3 TransformVector(Vector3 vector) =>
        Space == Spaces.Local ? Transform.VectorToWorld(vector) : vector;

    public Vector3 InverseTransformVector(Vector3 vector) =>
        Space == Spaces.Local ? Transform.VectorToLocal(vector) : vector;

    /// <summary>A hash of the nodes, which changes when they are edited.</summary>
    public override int GetHashCode()
    {
        var hash = 0;
        foreach (ref readonly var node in Nodes.AsSpan())
            hash = unchecked(hash + node.ComputeHash());
        return hash;
    }

    /// <summary>The direction to the right of another one on the ground.</summary>
    private static Vector2 Normal(Vector2 direction) => new(direction.Y, -direction.X);
}
