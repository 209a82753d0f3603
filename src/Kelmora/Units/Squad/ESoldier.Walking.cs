using Kelmora.Bases;
using Kelmora.Engine.Animation;
using Kelmora.Foundation;
using Kelmora.Terrain;

namespace Kelmora.Units;

// How a soldier walks, and how his body shows it.
public sealed partial class ESoldier
{
    private const float TurnDegreesPerSecond = 400;
    private const float LayerEasing = 5;
    private const float SlowTime = 1;
    private const int UpperBodyLayer = 1;

    private UnitWalker _walker;

    /// <summary>The factor on the soldier's speed. After a hit he limps for a second and a half.</summary>
    public float GetSpeedModifier()
    {
        var factor = StandingInSegment?.StoreContext is { } store ? store.State.MoveSpeedFactor : 1;
        if (Play?.Store_Inventory is { } inventory)
            factor *= inventory.State.SpeedFactor;
        return _lastHealthDelta.Value < 0
            ? MathF.Min(factor, 0.5f + 0.5f * Scalar.Clamp01((_lastHealthDelta.TimeSinceEvent - SlowTime) * 2))
            : factor;
    }

    /// <summary>Keeps the soldier on a way to the target's location.</summary>
    public void UpdateWalker(TaskTarget target) => _walker.LeadTo(World!, Position, target.Location.Value, FindLead());

    /// <summary>The way of an earlier soldier near this one who walks by the same order; none when there is no such soldier.</summary>
    private BaseSegmentSystem.PathWalker FindLead() =>
        Task is TaskMove && FindInPlace(Apart) is { } first && ReferenceEquals(first.Task, Task) ? first._walker.Path : default;

    /// <summary>Keeps the soldier out of another one's body. From there, he looks for his way anew, which may have led through it.</summary>
    private void WalkRound(World world, ESoldier other)
    {
        var away = ((Position - other.Position) with { Y = 0 }).Unit();
        // A little to one side, or one who comes straight at the other would never get past him.
        away = (away + new Vector3(away.Z, 0, -away.X) * Aside).Unit();
        var beside = other.Position + away * Touch;
        if (world.Navigation is { } ground)
            Transform.Position = ground.Move(Position, beside, NavAgent.Human) with { Y = Position.Y };
        _walker.Begin(world, Position, _walker.Destination, FindLead());
        // One who stands at the goal may leave no room to pass, so the soldier halts on this side of him.
        if (!other._walker.HasPath)
            _sideFor = default;
    }

    private static void EaseUpperBody(Animator animator, bool isNeeded)
    {
        if (animator.LayerCount <= UpperBodyLayer)
            return;
        var isBusy = isNeeded || animator.GetLatestStateInfo(UpperBodyLayer).Name != "Idle";
        animator.EaseLayerWeight(UpperBodyLayer, isBusy ? 1 : 0, LayerEasing);
    }
}
