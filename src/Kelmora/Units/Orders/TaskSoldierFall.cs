/*
 * Lowers a unit along a fall curve, one step per UpdateTarget, until it meets the ground.
 * BeginFalling gives the unit a new order, whose timer starts at construction and drives the whole
 * fall. On landing the order removes itself through SetTask(null), then moves the unit to a
 * walkable point if one is near.
 */
using Kelmora.Engine.Animation;
using Kelmora.Foundation;

namespace Kelmora.Units;

/// <summary>The order to drop to the ground.</summary>
public sealed class TaskSoldierFall : Task
{
    private const float HalfGravity = 10;
    private const float LandRange = 3;
    private const float SnapRange = 10;
    private const float LandingTime = 0.1f;

    private static readonly int FloatingHash = AnimatorHash.Of("Floating");

    private readonly TimedEvent _beingDragged = TimedEvent.Now;

    public static void BeginFalling(EUnit unit) => (unit as IEntityTaskable)?.SetTask(new TaskSoldierFall());

    public override void RegisterSource(MonoEntity source, bool enable)
    {
        base.RegisterSource(source, enable);
        (source as ESoldier)?.RegisterUncontrollable(enable);
        SetFloating(source, enable);
    }

    public override void UpdateTarget(MonoEntity source, ref TaskTarget target)
    {
        if (source is not EUnit unit || unit.World is not { } world)
            return;
        var at = unit.Position;
        var ground = world.SampleNavPosition(at, out var hit, LandRange) ? hit.position.Y : world.GetHeightAt(at + Vector3.UnitY);
        var time = _beingDragged.TimeSinceEvent;
        var before = MathF.Max(time - Clock.FrameTime, 0);
        // Recovers the starting height from the current one, as none is stored. With 0.5 s gone
        // and a 0.1 s frame, 1.6 is added back and 2.5 taken off, so the unit sinks 0.9.
        var start = at.Y + HalfGravity * before * before;
        unit.Transform.Position = at with { Y = MathF.Max(start - HalfGravity * time * time, ground) };
        // A drop of 10 lasts sqrt(10 / 10) = 1 s in all; elapsed time is subtracted.
        var remaining = MathF.Sqrt(MathF.Max(start - ground, 0) / HalfGravity) - time;
        if (remaining <= 0)
        {
            (unit as IEntityTaskable)?.SetTask(null);
            if (world.SampleNavPosition(unit.Position, out hit, SnapRange))
                unit.Transform.Position = hit.position;
        }
        SetFloating(source, remaining >= LandingTime);
        target.Clear();
    }

    private static void SetFloating(MonoEntity source, bool enable)
    {
        if (source is EUnit { Animator: { SceneObject.IsLive: true } animator })
            animator.SetBool(FloatingHash, enable);
    }
}
