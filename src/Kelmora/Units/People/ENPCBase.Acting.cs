/*
 * Turns the current target into one frame of turning, attacking, walking and animation. Subclasses
 * fill currentTarget in OnFrame and then call Act. Fight runs first, because it decides whether
 * the walking goal survives; the walker then steps, and the animator receives the resulting
 * movement.
 */
using Kelmora.Engine.Animation;
using Kelmora.Foundation;

namespace Kelmora.Units;

// What a person does in a frame: he turns and fires, or walks.
public abstract partial class ENPCBase
{
    private const float CloseRangeSqr = 1.5f * 1.5f;
    private const float AimDegreesPerSecond = 500;
    private const float TurnDegreesPerSecond = 800;
    private const float MeleeFacing = 0.5f;
    private const float ShootFacing = 0.99f;
    private const float AimTime = 0.5f;
    private const float LayerEasing = 5;
    private const int UpperBodyLayer = 1;

    private static readonly int ShootHash = AnimatorHash.Of("Shoot");

    private protected UnitWalker Walker;

    /// <summary>Lets the person aim, fire, walk and turn toward his target.</summary>
    protected void Act()
    {
        // Works on a struct copy: what Fight clears is gone for this frame only, so the person
        // walks on once the fight ends.
        var target = currentTarget;
        var animator = ActiveAnimator;
        var hasGoal = Fight(ref target, animator, out var isStriking);
        if (animator is not null && _animMelee != 0)
            animator.SetBool(_animMelee, isStriking);
        if (GetIsControllable() && target.Location.IsSet)
            WalkTo(target.Location.Value);
        else
            Walker.Release();
        // The walker gets no turning speed while a target is held, as Fight does the turning then.
        var movement = Walker.Step(World!, Transform, Speed, target.Target.IsSet ? 0 : TurnDegreesPerSecond * Clock.FrameTime);
        if (animator is not null)
        {
            EaseUpperBody(animator, hasGoal);
            UnitWalker.Animate(animator, movement);
        }
        // Limits the jump in WalkTo to a single Act.
        _requiresPrewarm = false;
    }

    /// <summary>Turns to the target and attacks it; the person stands still meanwhile. False when no target is within reach.</summary>
    private bool Fight(ref TaskTarget target, Animator? animator, out bool isStriking)
    {
        isStriking = false;
        if (!target.Target.IsSet || target.Target.Value.TryGetWorldPosition(0) is not { } goal
            || Vector3.DistanceSquared(goal, Chest) is var distanceSqr && distanceSqr >= AutoAttackRange * AutoAttackRange)
        {
            target.SetTarget(GenericTarget.None);
            return false;
        }
        target.ClearLocation();
        var isClose = distanceSqr < CloseRangeSqr;
        var held = target.Target.TimeSinceEvent;
        // Stays 1 without a weapon, so a close strike is still possible unarmed.
        var facing = 1f;
        if (distanceSqr > 0 && WeaponBinding is { } weapon)
        {
            // Turning speeds up over one second after a shot or a change of target, whichever is
            // later: 0.2 s after it, the rate is 0.2 * 500 = 100 degrees per second.
            var readiness = Scalar.Clamp01(weapon.TimeSinceLastShot > held ? held : weapon.TimeSinceLastShot);
            facing = RotateToFace(
                Transform, Turn.Look((goal - Position) with { Y = 0 }), readiness * Clock.FrameTime * AimDegreesPerSecond,
                isClose || !weapon.FirePivot.IsValid ? Transform.Forward : weapon.FirePivot.Forward);
        }
        if (isClose)
            isStriking = facing >= MeleeFacing && held > AimTime;
        else if (facing >= ShootFacing && held > AimTime && WeaponBinding is { } ready)
            Shoot(ready.Weapon, animator);
        // True even when no blow or shot fell, which keeps the upper body layer raised between
        // attacks.
        return true;
    }

    private void Shoot(EI_Weapon weapon, Animator? animator)
    {
        var time = _shootTime.TimeSinceEvent;
        // Comparing the burst position one frame ago with the present one lets a long frame yield
        // several shots.
        var before = weapon.GetBurstId(time - Clock.FrameTime);
        var now = weapon.GetBurstId(time);
        if (weapon.GetShotsBetween(before, now) is > 0 and var due)
        {
            WeaponBinding?.ShotsDue = due;
            animator?.SetTrigger(ShootHash);
        }
        // Past the end of the burst, the timer restarts and the next burst begins.
        if (weapon.BurstCount < now)
            _shootTime.Set();
    }

    private void WalkTo(Vector3 goal)
    {
        if (_requiresPrewarm)
        {
            // Puts the person straight at the goal and drops the path, instead of walking there.
            Transform.Position = goal;
            Walker.Release();
        }
        else
        {
            Walker.LeadTo(World!, Position, goal);
        }
    }

    private static void EaseUpperBody(Animator animator, bool hasGoal)
    {
        if (animator.LayerCount <= UpperBodyLayer)
            return;
        // The layer fades only after its state is back at Idle, so a running upper body animation
        // is not cut off when the target is lost.
        var isResting = !hasGoal && animator.GetLatestStateInfo(UpperBodyLayer).Name == "Idle";
        animator.EaseLayerWeight(UpperBodyLayer, isResting ? 0 : 1, LayerEasing);
    }
}
