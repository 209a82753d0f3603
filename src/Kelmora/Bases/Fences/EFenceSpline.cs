/*
 * Turns build progress into a fence whose segments tilt upright in sequence, and marks the fence's
 * line as an obstruction for zombies while it is active. OnCreate records the standing rotations,
 * and SetVisualProgress derives each later pose from them. A change of build points either snaps
 * the pose or subscribes to the play's update, which eases the pose until it meets the build
 * progress and then unsubscribes.
 */
using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora.Bases;

/// <summary>A fence along a line. Its segments rise one after another as it is built, and sleepers walk around it.</summary>
public class EFenceSpline : EFence, SplineBase.IWatcher, IEntityNearestBuildPoint, IUpdatable
{
    /// <summary>
    /// Stagger and RiseDuration share a timeline that progress scales, so only their ratio shapes
    /// the motion, not their length in seconds.
    /// </summary>
    private const float Stagger = 0.1f;
    private const float RiseDuration = 0.3f;
    private const float BuildDistance = 0.5f;

    /// <summary>The model of a segment, and how copies of it are laid along the line.</summary>
    public SplinePlacer.Placer Placement = SplinePlacer.Placer.Default;

    public SplineBase? Spline;
    public Transform? Segments;

    private float _visualProgress;
    private Quaternion[] _initialRotations = [];
    /// <summary>
    /// Valid only while the easing runs; its validity keeps a second build change from subscribing
    /// twice.
    /// </summary>
    private Updatables.Reference _updateBinding;

    public override void RegisterFenceActive(bool enable)
    {
        var world = GetWorld();
        if (enable)
        {
            base.RegisterFenceActive(true);
            if (FindTarget(world) is >= 0 and var index && Spline is not null && world!.ZombieMapSystem?.ObstructionsMap is { } obstructions)
            {
                obstructions.AllocateObstruction(index, isClosedPolygon: false);
                var points = obstructions.RequireObstructionPoints(index, Spline.Nodes.Length);
                // Nodes go from the spline's space to world space and lose their height, since the
                // obstruction is a flat, open line in X and Z.
                for (var i = 0; i < Spline.Nodes.Length; i++)
                {
                    var place = Spline.TransformPoint(Spline.Nodes[i].Position);
                    points[i] = new(place.X, place.Z);
                }
                obstructions.CalculateRange(index);
                world.ZombieDirectorSystem?.RegisterObstruction(index, true);
            }
            return;
        }
        // Enabling runs the base call first; disabling runs it last, after the obstruction is
        // gone.
        if (FindTarget(world) is >= 0 and var old)
        {
            world!.ZombieDirectorSystem?.RegisterObstruction(old, false);
            world.ZombieMapSystem?.ObstructionsMap.DestroyObstruction(old);
        }
        base.RegisterFenceActive(false);
    }

    public virtual void NotifyPathingChanged(SplineBase spline) => GenerateInstances();

    /// <summary>Lays the segments along the line, end to end.</summary>
    public void GenerateInstances()
    {
        if (Placement.Prefab is null || Spline is null)
            return;
        Spline.UpdateCacheValues();
        Placement.PerformPlacement(Spline, Segments);
    }

    public void ClearInstances()
    {
        // Counts down so that destroying a child leaves the indexes still to be visited unchanged.
        for (var i = (Segments?.ChildCount ?? 0) - 1; i >= 0; i--)
            Segments![i].SceneObject.DestroyNow();
    }

    /// <summary>A place beside the line, on the builder's side of it.</summary>
    public virtual Vector3 GetNearestBuildPoint(Vector3 position)
    {
        if (Spline is null)
            return Position;
        var nearest = Spline.GetNearestPosition(position).GetPosition();
        var away = position - nearest;
        // Someone within 0.5 of the line stays put; from 3 away, the result is 0.5 from the line
        // on the same side. A zero offset takes the first branch, so it is never normalised.
        return away.LengthSquared() <= BuildDistance * BuildDistance ? position : nearest + away.Unit() * BuildDistance;
    }

    public void OnUpdate() => UpdateVisualProgress(Clock.FrameTime);

    public void UpdateVisualProgress(float frameTime)
    {
        var goal = Construction.BuildProgress;
        SetVisualProgress(Easing.PowerEase(_visualProgress, goal, 2, frameTime));
        if (_visualProgress == goal)
            _updateBinding.Dispose();
    }

    /// <summary>Raises the segments one by one: at 0 all lie, at 1 all stand.</summary>
    public void SetVisualProgress(float progress)
    {
        _visualProgress = progress;
        if (Segments is null)
            return;
        var count = Math.Min(Segments.ChildCount, _initialRotations.Length);
        var frame = (Placement.Prefab?.LocalRotation ?? Quaternion.Identity) * Turn.Look(Placement.GetAxis());
        // Wrapping the quarter turn in frame and its inverse makes it turn about the Z axis as
        // frame orients it.
        var fallen = frame * Turn.About(Vector3.UnitZ, 90) * Quaternion.Inverse(frame);
        // With ten segments the timeline is 1.3 long. At progress 0.5, time is 0.65: segments 0 to
        // 3 stand, segment 5 is halfway, and segments 7 to 9 still lie.
        var time = (Stagger * count + RiseDuration) * progress;
        for (var i = 0; i < count; i++)
        {
            var risen = Scalar.Clamp01((time - Stagger * i) / RiseDuration);
            // Starts from the recorded rotation, not the current one, so repeated calls don't add
            // up their tilts.
            Segments[i].LocalRotation = _initialRotations[i] * Quaternion.Slerp(fallen, Quaternion.Identity, risen);
        }
    }

    protected override void NotifyBuildPointsChanged(StructureConstruction.BPChangedArgs args)
    {
        base.NotifyBuildPointsChanged(args);
        if (!IsRegistered || Play is not { IsForeground: true } play)
        {
            _updateBinding.Dispose();
            SetVisualProgress(Construction.BuildProgress);
        }
        else if (!_updateBinding.IsValid)
        {
            _updateBinding = play.OnUpdate.Register(0, this);
        }
    }

    protected override void OnCreate()
    {
        _initialRotations = new Quaternion[Segments?.ChildCount ?? 0];
        for (var i = 0; i < _initialRotations.Length; i++)
            _initialRotations[i] = Segments![i].LocalRotation;
        base.OnCreate();
    }

    protected override void OnDestroy()
    {
        _updateBinding.Dispose();
        base.OnDestroy();
    }

    /// <summary>
    /// Gives -1 without a world or target system, so an index of 0 or more also proves that world
    /// is not null.
    /// </summary>
    private int FindTarget(World? world) => world?.ZombieTargetSystem?.ResolveTargetId(SceneObject.InstanceId) ?? -1;
}
