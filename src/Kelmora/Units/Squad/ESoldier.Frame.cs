using Kelmora.Bases;
using Kelmora.Engine.Animation;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Missions;
using Kelmora.Terrain;

namespace Kelmora.Units;

// What a soldier does in a frame, in this order.
public sealed partial class ESoldier
{
    private const float ReachSqr = 0.1f;
    private const float HeightWeight = 0.1f;
    private const float InteractFacing = 0.99f;
    private const float PickupRange = 1;
    private const float BodyWidth = 0.9f;
    private const float Touch = 0.8f;
    private const float Aside = 0.02f;
    private const float MarchGap = 2;
    private const float StepAside = 1.4f;
    private const float StepOut = 6;
    private const float Slack = 0.1f;
    private const float FallBehind = 0.5f;
    private const float Hurry = 1.25f;

    private static readonly int DeadHash = AnimatorHash.Of("Dead");
    private static readonly int HurtHash = AnimatorHash.Of("Hurt");
    private static readonly int ShootHash = AnimatorHash.Of("Shoot");
    private static readonly int MeleeHash = AnimatorHash.Of("Melee");
    private static readonly int InteractingHash = AnimatorHash.Of("Interacting");
    private static readonly int DrivingHash = AnimatorHash.Of("Driving");

    protected override void OnFrame()
    {
        if (World is null)
            return;
        var animator = ActiveAnimator;
        var isControllable = GetIsControllable();
        UpdateHPStrength();
        UpdateContainingSegment();
        UpdateMeleeQuicktime();
        UpdateRecovery();
        if (isControllable)
            ChooseTarget();
        else if (Task is TaskSoldierFall fall)
            fall.UpdateTarget(this, ref currentTarget);

        var target = currentTarget;
        var state = FrameState.Default;
        var speed = GetSpeedModifier();
        EvaluateAttack(ref target, ref state, ref speed);
        ProcessState?.Invoke(this, ref state);
        if (state.EnableShoot)
            AttemptShoot();
        animator?.SetBool(MeleeHash, state.EnableMelee);
        var isInteracting = WorkAtSlot(ref target, ref state);
        animator?.SetBool(InteractingHash, isInteracting);
        animator?.SetBool(DrivingHash, Container is EVehicle);

        if (isControllable && target.Location.IsSet)
            UpdateWalker(target);
        else
            _walker.Release();
        // Two soldiers on the same way would walk inside each other, so the later one falls back, or hurries when he is ahead.
        if (FindInPlace(MarchGap) is { _walker.HasPath: true } first)
            speed *= IsAheadOf(first, first._walker.Next) ? Hurry : FallBehind;
        var movement = _walker.Step(World, Transform, Speed * speed, state.AllowFacing ? TurnDegreesPerSecond * Clock.FrameTime : 0);
        // Soldiers who use or attack something may stand close together there.
        if (_walker.HasPath && Task is not (TaskInteract or TaskBuild or TaskSoldierAttack) && FindInPlace(Touch) is { IsGarrisoned: false } other)
            WalkRound(World, other);
        if (animator is not null)
        {
            UnitWalker.Animate(animator, movement);
            EaseUpperBody(animator, state.RequireLayer1);
        }

        World.LOSSystem?.UpdateAgentPosition(InstanceId, PlayerTeam, Position);
        PickUp();
        MonoEntityExt.UpdateHPBar(this, ref _healthBar, HealthBarOffset);
    }

    protected override void OnDisable()
    {
        _walker.Release();
        _healthBar.Dispose();
    }

    private void ChooseTarget()
    {
        if (Task is ITaskResolver composite)
            SetTask(composite.ResolveTask(this));
        if (Task is { } task)
            task.UpdateTarget(this, ref currentTarget);
        else
            ChooseFreely();
    }

    /// <summary>Chooses a target or a place for a soldier without an order.</summary>
    private void ChooseFreely()
    {
        var before = currentTarget.Target.Value;
        if (EnableAutoAttack && World?.ZombieSystem is { } zombies)
        {
            // A driver keeps the target at which the player aims by hand.
            var isFree = FindTargetZombie(out var zombie) || before.Component is null or ETurret;
            currentTarget.SetTarget(ChooseEnemy(isFree ? GenericTarget.FromZombieId(zombies, zombie) : before));
        }
        if (currentTarget.Target.Value != before)
            return;
        if (StandingInSegment is { IsPowered: true, NPCContainer: { } people } && Game.Instance is { PlayUI.ViewMode: UIPlay.ViewModes.Base })
            currentTarget.SetLocation(people.GetNPCGoal(this).Position);
        else
            MakeRoom();
    }

    /// <summary>Sends the soldier aside when a building blocks his place, or another soldier of the squad was there before him.</summary>
    private void MakeRoom()
    {
        if (currentTarget.Location.IsSet && _walker.HasPath)
            return;
        currentTarget.ClearLocation();
        if ((FindWayOut() ?? FindRoom()) is { } room)
            currentTarget.SetLocation(room);
    }

    /// <summary>The nearest place outside of a building that blocks the soldier's place; null when none does.</summary>
    private Vector3? FindWayOut() =>
        World?.Navigation?.IsWalkable(Position, NavAgent.Human) == false && World.SampleNavPosition(Position, out var outside, StepOut)
            ? outside.position : null;

    private Vector3? FindRoom() => FindInPlace(BodyWidth) is { } other ? GetPlaceBeside(other) : null;

    /// <summary>
    /// A place beside another soldier: in the player's view and out of that soldier's line of fire, or on another side with more room.
    /// </summary>
    private Vector3 GetPlaceBeside(ESoldier other)
    {
        var aside = GetSide(other.Transform.Forward);
        if (World?.Navigation is not { } ground)
            return other.Position + aside;
        var ahead = new Vector3(aside.Z, 0, -aside.X);
        var (best, room) = (other.Position, 0f);
        foreach (var way in (ReadOnlySpan<Vector3>)[aside, -aside, ahead, -ahead])
            if (ground.Move(other.Position, other.Position + way, NavAgent.Human) is var place
                && Ground.DistanceSqr(place, other.Position) is var far && far > room + Slack)
                (best, room) = (place, far);
        return best;
    }

    /// <summary>A soldier who comes earlier in the squad and is nearer than the range; null for none.</summary>
    private ESoldier? FindInPlace(float range)
    {
        for (var i = 0; i < Squad?.Soldiers.Count && !ReferenceEquals(Squad.Soldiers[i], this); i++)
            if (Ground.DistanceSqr(Squad.Soldiers[i].Position, Position) < range * range)
                return Squad.Soldiers[i];
        return null;
    }

    /// <summary>Binds the soldier to a slot that he has reached and turns him as the slot demands. True while he works there.</summary>
    private bool WorkAtSlot(ref TaskTarget target, ref FrameState state)
    {
        var slot = target.Slot is { IsSet: true, Value: { } wanted } && wanted.IsAlive() && IsInReach(wanted.Position) ? wanted : null;
        BindToSlot(slot);
        if (!state.AllowFacing)
            return false;
        if (!BoundSlot.IsAlive())
            return WorkAtSite(target, ref state);
        target.ClearLocation();
        var facing = RotateToFace(Transform, BoundSlot.Transform.Rotation, TurnDegreesPerSecond * Clock.FrameTime);
        state.AllowFacing = false;
        return facing >= InteractFacing && (Task is not TaskBuild build || build.Target?.GetIsInBuildableState() == true);
    }

    /// <summary>Lets the soldier build from where he stands, for sites without a slot. True while he works.</summary>
    private bool WorkAtSite(in TaskTarget target, ref FrameState state)
    {
        if (Task is not TaskBuild { Target: { Owner: { } site } work } || !work.GetIsInBuildableState()
            || !target.Location.IsSet || !IsInReach(target.Location.Value))
            return false;
        RotateToFace(Transform, Turn.Look((site.Position - Position) with { Y = 0 }), TurnDegreesPerSecond * Clock.FrameTime);
        state.AllowFacing = false;
        return true;
    }

    private bool IsInReach(Vector3 position)
    {
        var height = HeightWeight * (position.Y - Position.Y);
        return Ground.DistanceSqr(position, Position) + height * height <= ReachSqr;
    }

    /// <summary>Picks up things near the soldier, one in each frame. Things taken before may still be there, hidden.</summary>
    private void PickUp()
    {
        if (World?.EntityMap is not { } map)
            return;
        foreach (var entity in map.GetEnumerator(Position, PickupRange))
        {
            if (entity is not ICollectable collectable || !entity.SceneObject.IsLive
                || Ground.DistanceSqr(entity.Position, Position) > PickupRange * PickupRange)
                continue;
            collectable.PerformPickup(this);
            return;
        }
    }
}
