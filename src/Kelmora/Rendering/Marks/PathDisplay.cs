using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Terrain;
using Kelmora.Units;

namespace Kelmora.Rendering;

/// <summary>Shows the path on the ground from one place to another, by a ribbon and by footprints.</summary>
public sealed partial class PathDisplay : Component
{
    private const float SnapRange = 10;
    private const float AtHand = 0.3f;
    private const float ThisSide = 1.5f;
    private const float LeastStep2 = 0.1f;

    // The number of frames before a path is found again.
    private const int FreshFrames = 5;

    // Long sections are split at this distance, so that the ribbon follows the slopes.
    private const float GroundSpacing = 3;

    /// <summary>The filter that gets the mesh of the ribbons; null for no ribbons.</summary>
    public MeshFilter? MeshFilter;

    /// <summary>Footprints per second.</summary>
    public float Rate = 2;

    /// <summary>The distance between two footprints, in metres.</summary>
    public float Separation = 2;

    /// <summary>The number of footprints after which the first one is shown again.</summary>
    public int Repeat = 10;

    public SplatsMesh? Splats;

    /// <summary>The sprite of a footprint; null for no footprints.</summary>
    public Sprite? SplatSprite;

    public Material? SplatMaterial;
    public float SplatRotationDeg;
    public float SplatDuration = 1;

    private readonly List<Instance> _instances = [];
    private readonly List<TrackingInstance> _trackings = [];
    private readonly List<Vector3> _corners = [];
    private readonly List<Vector3> _points = [];
    private bool _isDirty;
    private bool _isShown = true;

    public Instance CreateInstance(Vector3 source, Vector3 destination, float width)
    {
        var instance = new Instance { Source = source, Destination = destination, Width = width };
        SceneObject.Active = true;
        _instances.Add(instance);
        MarkInstanceDirty(instance);
        return instance;
    }

    /// <summary>Shows a path whose two ends follow these objects.</summary>
    public Instance CreateInstance(IEntityPosition source, Transform destination)
    {
        var instance = CreateInstance(source.Position, destination.Position, 1);
        _trackings.Add(new(instance, source, destination));
        return instance;
    }

    /// <summary>Shows or hides all paths. They are hidden while the player views a base.</summary>
    public void Show(bool shown)
    {
        _isShown = shown;
        MeshFilter?.Get<MeshRenderer>()?.Enabled = shown;
    }

    public void MarkInstanceDirty(Instance instance)
    {
        instance.HasMoved = true;
        _isDirty = true;
        Enabled = true;
    }

    public void ReturnInstance(Instance instance)
    {
        for (var i = _trackings.Count - 1; i >= 0; i--)
            if (ReferenceEquals(_trackings[i].Instance, instance))
                _trackings.RemoveAt(i);
        _instances.Remove(instance);
        _isDirty = true;
        Enabled = true;
        SceneObject.Active = _instances.Count > 0;
    }

    /// <summary>Removes a path, and sets the caller's reference to null.</summary>
    public void ReturnInstance(ref Instance? instance)
    {
        if (instance is not null)
            ReturnInstance(instance);
        instance = null;
    }

    /// <summary>Finds the path again when it is some frames old.</summary>
    /// <param name="continuous">True to find the path again in every frame.</param>
    public void RequirePath(Instance instance, bool continuous)
    {
        var path = instance.Path ??= [];
        if (Clock.FrameCount - instance.PathGenFrame > (continuous ? 0 : FreshFrames))
            path.Clear();
        if (path.Count > 0)
            return;
        instance.PathGenFrame = Clock.FrameCount;
        instance.HasMoved = false;
        var world = GetAbove<World>();
        var navigation = world?.Navigation;
        Vector3 source = instance.Source, destination = instance.Destination;
        if (navigation is not null)
        {
            if (navigation.Sample(source, SnapRange, NavAgent.Human, out var near))
                source = near;
            // The path ends on this side of a gate or a wall. To the other side it would fold back.
            if (!navigation.Sample(destination, AtHand, NavAgent.Human, out _) && Vector3.Distance(source, destination) is var distance and > ThisSide)
                destination += (source - destination) * (ThisSide / distance);
            if (navigation.Sample(destination, SnapRange, NavAgent.Human, out near))
                destination = near;
        }
        Append(path, source);
        // A vehicle is led around gaps that are too narrow for it.
        if (navigation is not null && (world!.Squad?.Vehicle is not null && FindDrive(navigation, instance, source, destination)
            || (world!.BaseSegmentSystem?.FindWay(source, destination, _corners) ?? navigation.FindPath(source, destination, NavAgent.Human, _corners))))
        {
            navigation.FollowGround(_corners, GroundSpacing, _points);
            foreach (var point in _points)
                Append(path, point);
        }
        Append(path, destination);
    }

    /// <summary>
    /// Finds a way that the squad's vehicle gets through. To a goal that it can't reach, such as a beacon, it leads as near as the
    /// vehicle comes.
    /// </summary>
    private bool FindDrive(NavSurface navigation, Instance instance, Vector3 source, Vector3 destination)
    {
        if (Find(destination))
            return true;
        // This takes long, and the place hardly changes while the vehicle is on its way.
        if (instance.Stop.For != instance.Destination && navigation.FindNearest(source, destination, EVehicle.Gap, out var stop))
            instance.Stop = (instance.Destination, stop);
        return instance.Stop.For == instance.Destination && Find(instance.Stop.Place);

        bool Find(Vector3 goal) =>
            navigation.FindPath(source, goal, EVehicle.Lane, _corners) || navigation.FindPath(source, goal, EVehicle.Gap, _corners);
    }

    /// <summary>
    /// The place where the path first leaves the view, inside a border in pixels. Not valid when the path stays in view.
    /// </summary>
    public PathPoint GetEdgePoint(Camera camera, Instance instance, Edges border)
    {
        RequirePath(instance, continuous: false);
        var projection = camera.Projection;
        projection = projection.With(0, 0, projection[0, 0] / (1 - border.Horizontal / Engine.Devices.InputState.ScreenWidth));
        projection = projection.With(1, 1, projection[1, 1] / (1 - border.Vertical / Engine.Devices.InputState.ScreenHeight));
        Span<Plane> planes = stackalloc Plane[Frustum.PlaneCount];
        Frustum.GetPlanes(projection * camera.WorldToCamera, planes);
        var path = instance.Path!;
        for (var i = 0; i + 1 < path.Count; i++)
        {
            var leaves = 2f;
            foreach (var plane in planes[..4])
            {
                float from = Plane.DotCoordinate(plane, path[i]), to = Plane.DotCoordinate(plane, path[i + 1]);
                if (from >= 0 && to <= 0 && -from / (to - from) is >= 0 and var at)
                    leaves = MathF.Min(leaves, at);
            }
            if (leaves <= 1)
                return new(instance, i, leaves);
        }
        return default;
    }

    protected override void OnAfterFrame()
    {
        foreach (var (instance, source, destination) in _trackings)
            // Both ends have to be updated, so this must not stop after the first.
            if (Follow(source.Position, ref instance.Source) | (destination.IsAlive() && Follow(destination.Position, ref instance.Destination)))
                MarkInstanceDirty(instance);
        // Obstacles may have changed, so the path is found again from time to time.
        if (_isDirty || _isShown && Pace.IsDue(this))
            GenerateRibbons();
        if (SplatSprite is not null && Splats is not null && _isShown)
            LaySplats();
        SceneObject.Active = _instances.Count > 0;
        if (!_isDirty && _trackings.Count == 0 && (_instances.Count == 0 || SplatSprite is null))
            Enabled = false;
    }

    private static bool Follow(Vector3 target, ref Vector3 place)
    {
        if (Vector3.DistanceSquared(target, place) < 1e-10f)
            return false;
        place = target;
        return true;
    }

    private static void Append(List<Vector3> path, Vector3 point)
    {
        if (path.Count == 0 || Vector3.DistanceSquared(path[^1], point) >= LeastStep2)
            path.Add(point);
    }
}
