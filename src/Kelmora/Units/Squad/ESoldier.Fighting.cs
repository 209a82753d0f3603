using Kelmora.Foundation;
using Kelmora.Zombies;

namespace Kelmora.Units;

// Whom a soldier fights, when he fires, and what his shots do.
public sealed partial class ESoldier
{
    private const float CloseRangeSqr = 1.5f * 1.5f;
    private const float AttackSpeed = 0.7f;
    private const float CloseSpeed = 0.4f;
    private const float AimDegreesPerSecond = 500;
    private const float ShootFacing = 0.98f;
    private const float MeleeFacing = 0.5f;
    private const float AimTime = 0.2f;
    private const float LateAimTime = 0.35f;
    private const float Rest = 2;
    private const float LookAhead = 5;
    private const float AggroShotRange = 16;
    private const float AggroRadius = 2;
    private const float ClingDistanceSqr = 1;

    private TimedEvent _shootTime;
    private int _burstId;
    private TimedEvent<uint> _knockbackZombie;

    /// <summary>How far the soldier fights, in metres: no farther than he sees and his weapon reaches.</summary>
    public float AttackRange => MathF.Min(
        AutoAttackRange * (Play?.Store_Inventory?.State.RangeFactor ?? 1) * (WeaponBinding?.Weapon.Sight ?? 1),
        WeaponBinding?.ShootEffect is { } shots && shots.IsAlive() ? shots.Range : float.PositiveInfinity);

    /// <summary>Chooses a zombie to fight, or none. True when that is a change from the present target.</summary>
    public bool FindTargetZombie(out uint zombieId)
    {
        zombieId = ZSystem.InvalidZombieId;
        if (World is not { ZombieMapSystem: { } map })
            return false;
        var existing = currentTarget.Target is { IsSet: true, Value: { Component: ZSystem, Id: var id } } ? id : ZSystem.InvalidZombieId;
        zombieId = map.GetPriorityTargetZombie(
            Position, AttackRange, Transform.PointToWorld(new(0, 0, LookAhead)), existing, includeNonAggro: false);
        return zombieId != existing;
    }

    /// <summary>
    /// Chooses between a zombie (the given one, or one for which the mission waits) and the turret that has hit the squad. The turret is
    /// chosen when it is nearer and either of the two, soldier or turret, can reach the other. Without a zombie, the plant that has stung the
    /// squad is shot at while it is in range.
    /// </summary>
    public GenericTarget ChooseEnemy(GenericTarget sleeper)
    {
        var plant = IsGarrisoned ? default : Squad?.Stinger ?? default;
        if (sleeper == plant)
            sleeper = default;
        if (!sleeper.IsAlive && Squad?.Mission is { } mission)
            sleeper = mission.FindSleeper(Position, AttackRange);
        if (!sleeper.IsAlive && plant.IsAlive && Vector3.Distance(Chest, plant.GetWorldPosition()) < AttackRange)
            sleeper = plant;
        if (IsGarrisoned || !Squad.IsAlive() || Squad.Attacker is not { } turret)
            return sleeper;
        GenericTarget attacker = turret;
        var range = MathF.Max(AttackRange, turret.GetLevelConfiguration().Range);
        if (sleeper.TryGetWorldPosition() is { } place)
            range = MathF.Min(range, Vector3.Distance(Chest, place));
        return Vector3.DistanceSquared(Chest, attacker.GetWorldPosition()) < range * range ? attacker : sleeper;
    }

    /// <summary>Starts the shots that are due in this frame; false when there are none. The bullets leave with the animation.</summary>
    public bool AttemptShoot()
    {
        if (WeaponBinding is not { Weapon: var weapon } binding)
            return false;
        var age = _shootTime.TimeSinceEvent;
        var id = weapon.GetBurstId(age);
        if (id == _burstId)
            return false;
        binding.ShotsDue = weapon.GetShotsBetween(_burstId, id);
        _burstId = id;
        if (id > weapon.BurstCount)
        {
            _shootTime.SetEventTime(weapon.GetNextBurstTime(age), true);
            _burstId = 0;
        }
        if (binding.ShotsDue > 0)
            Animator?.SetTrigger(ShootHash);
        return binding.ShotsDue > 0;
    }

    public void PerformShot() => WeaponBinding?.PerformDueShots(currentTarget.Target.Value, this);

    public void PerformMelee() => WeaponBinding?.PerformMelee(currentTarget.Target.Value, this);

    /// <summary>Tests a shot against the soldier's own target before anything else.</summary>
    public bool InterceptRaycast(ShootEffect effect, int index, Ray ray, out ShootHit hit)
    {
        if (currentTarget.Target.IsSet)
            return effect.RaycastTarget(currentTarget.Target.Value, index, ray, out hit);
        hit = ShootHit.None;
        return false;
    }

    public void InterceptHit(ShootEffect effect, int index, in ShootHit hit)
    {
        if (World is not { } world)
            return;
        if (hit.Target.Component is ZSystem zombies && hit.Distance < AggroShotRange)
            DrawAggro(zombies, hit.Target.Id);
        var damage = WeaponBinding?.Weapon.BaseDamage ?? 1;
        if (Play?.Store_Play is { } store && Chance.Float() < store.State.MercinaryCriticalStrike)
            damage *= 2;
        damage *= Math.Max(1, hit.Repeat);
        var force = effect.GetInstanceDirection(effect.GetInstance(index), Clock.Time);
        world.IssueDamage(hit.Target, new DamageEvent(damage, hit.Position, force, this));
    }

    /// <summary>Called when a zombie strikes the soldier.</summary>
    public void TakeDamage(int amount, int zombieIndex)
    {
        if (amount > 0 && !IsDead)
            Sound_Hit.Begin().SetPosition(Position).Play();
        var source = World?.ZombieSystem is { } zombies ? GenericTarget.FromZombieId(zombies, zombies.PackZombieId(zombieIndex)) : default;
        IssueDamage(new DamageEvent(amount, Position, default, source));
    }

    public void IssueDamage(in DamageEvent damage)
    {
        if (Task is TaskSoldierAttackMove march && damage.Source is { Component: ZSystem, IsAlive: true })
            march.TargetZombieId = damage.Source.Id;
        // When several zombies strike at once, the first brings the damage of all. The others bring 0 and have no effect.
        if (IsDead || damage.Damage == 0)
            return;
        // A soldier is not hurt while the player reads a dialogue. It still counts as danger, which closes an open page.
        Squad?.NotifyHurt(damage.Source);
        if (!IsTargetable || Game.Instance?.PlayUI?.DialogueUI?.GetObjectNoLoad()?.GetIsSeen() == true)
            return;
        World?.ShowDamageIndicator(damage, this);
        _hurtBy = damage.Source;
        DeltaHitPoints(-damage.Damage);
    }

    /// <summary>Turns a zombie on the soldier. Night walkers ignore him and go on to their base.</summary>
    public bool SetAggroToSelf(int zombieIndex) =>
        zombieIndex >= 0 && World?.ZombieSystem is { } zombies && !zombies.Zombies[zombieIndex].HasFlag(ZombieFlags.Nightwalker)
        && zombies.SetAggroIndex(zombieIndex, InstanceId);

    /// <summary>Registers the soldier as a target of the zombies, or removes him. Returns his target index, or -1.</summary>
    private int UpdateZombieTarget()
    {
        if (World?.ZombieTargetSystem is not { } targets)
            return -1;
        var shouldBe = IsRegistered && !IsDead && !IsGarrisoned && IsTargetable;
        var index = targets.ResolveTargetId(InstanceId);
        if (shouldBe != index >= 0)
            index = targets.RegisterTarget(InstanceId, shouldBe, this);
        if (!shouldBe || index < 0)
            return -1;
        targets.SetTargetData(index, new ZTargetSystem.TargetData { Type = ZTargetSystem.TargetTypes.Player, Location = Position });
        return index;
    }

    /// <summary>Lets the soldier throw off a zombie that clings to him.</summary>
    private void UpdateMeleeQuicktime()
    {
        var index = UpdateZombieTarget();
        if (index < 0 || IsDead || KnockbackCooldown < 0 || Task is TaskSoldierQuicktimeMelee
            || _knockbackZombie.IsSet && _knockbackZombie.TimeSinceEvent < KnockbackCooldown)
            return;
        var zombies = World!.ZombieSystem!;
        var nearest = -1;
        foreach (var zombie in zombies.StateManager.TargetRegister.GetValues(index))
            if (zombies.Zombies[zombie] is var data && data.HasFlag(ZombieFlags.Attacking) && Ground.DistanceSqr(data.Position, Position) <= ClingDistanceSqr)
                nearest = zombie;
        if (nearest < 0)
            return;
        var id = zombies.PackZombieId(nearest);
        _knockbackZombie.Set(id);
        SetTask(new TaskSoldierQuicktimeMelee(World, id));
    }

    /// <summary>Turns to the target, and decides between firing, striking and coming nearer.</summary>
    private void EvaluateAttack(ref TaskTarget target, ref FrameState state, ref float speed)
    {
        if (!target.Target.IsSet || target.Target.Value.TryGetWorldPosition() is not { } goal)
            return;
        var range = AttackRange;
        var distanceSqr = Vector3.DistanceSquared(Chest, goal);
        var isClose = distanceSqr < CloseRangeSqr;
        state.RequireLayer1 = true;
        if (distanceSqr >= range * range)
        {
            if (!target.Location.IsSet)
                target.SetLocation(Ground.StepToward(goal, Chest, range - 1));
            return;
        }
        var facing = 1f;
        if (distanceSqr > 0 && WeaponBinding is { } weapon && state.AllowFacing)
        {
            facing = RotateToFace(
                Transform, Turn.Look((goal - Position) with { Y = 0 }),
                Clock.FrameTime * AimDegreesPerSecond * Scalar.Clamp01(weapon.TimeSinceLastShot),
                isClose || !weapon.FirePivot.IsValid ? Transform.Forward : weapon.FirePivot.Forward);
            state.AllowFacing = false;
        }
        speed = MathF.Min(speed, isClose ? CloseSpeed : AttackSpeed);
        // Of two soldiers who begin together, the second waits a little, so that they do not fire at the same moment.
        var isSecond = WeaponBinding?.TimeSinceLastShot > Rest && !ReferenceEquals(Squad?.Leader, this);
        var hasAimed = target.Target.TimeSinceEvent > (isSecond ? LateAimTime : AimTime);
        if (isClose)
            state.EnableMelee = hasAimed && facing >= MeleeFacing;
        else
            state.EnableShoot = hasAimed && facing >= ShootFacing;
    }

    /// <summary>Turns the zombie that was hit on the soldier, and up to two others near it.</summary>
    private void DrawAggro(ZSystem zombies, uint zombieId)
    {
        var index = zombies.Resolve(zombieId);
        if (index < 0)
            return;
        if (zombies.GetZombieTemplateData(index).HasBehaviourFlag(ZombieBehaviourFlags.AttackSource))
            SetAggroToSelf(index);
        var more = Chance.Range(0, 3);
        if (more == 0 || World?.ZombieMapSystem is not { } map)
            return;
        foreach (var other in map.GetZombiesInRangeIterator(zombies.Zombies[index].Position, AggroRadius))
        {
            var kind = zombies.GetZombieTemplateData(other);
            if (!kind.HasBehaviourFlag(ZombieBehaviourFlags.AttackSource)
                || !kind.HasBehaviourFlag(ZombieBehaviourFlags.AttackInRange) && Chance.Float() < 0.5f
                || !SetAggroToSelf(other))
                continue;
            if (--more == 0)
                return;
        }
    }
}
