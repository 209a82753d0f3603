using Kelmora.Zombies;

namespace Kelmora.Units;

/// <summary>The order to fight one zombie, and after it those near the place where it fell.</summary>
public sealed class TaskSoldierAttackById(World world, uint zombieId) : TaskSoldierAttack(world), ITaskLocation
{
    private const float NextRange = 10;

    // A unit that already fights goes on after the order was cancelled, unless it finds a better one.
    private const float CancelledScore = 0.1f;

    public uint ZombieId { get; } = zombieId;

    public Vector3 Location { get; private set; } = world.ZombieSystem?.GetZombie(zombieId).Position ?? default;
    public bool EnableCameraOffset => true;

    public override float GetTaskScore(MonoEntity? source)
    {
        var target = GetTargetZombie(source);
        if (World?.ZombieSystem is not { } zombies || zombies.IsDead(target))
            return -1;
        var score = State == States.Ready ? 1 : CancelledScore;
        return source is null ? score : score / (Vector3.DistanceSquared(source.Position, zombies.GetZombie(target).Position) + 1);
    }

    public override bool GetIsEclipsed(Task newer) =>
        base.GetIsEclipsed(newer) || newer is TaskSoldierAttackById other && other.ZombieId == ZombieId;

    /// <summary>Sets only the target: the unit itself comes as near as its weapon needs.</summary>
    public override void UpdateTarget(MonoEntity source, ref TaskTarget target)
    {
        if (World?.ZombieSystem is not { } zombies)
            return;
        var zombie = GetTargetZombie(source);
        Location = zombie == ZSystem.InvalidZombieId ? default : zombies.GetZombie(zombie).Position;
        target.SetTarget(zombies, zombie);
    }

    private uint GetTargetZombie(MonoEntity? source)
    {
        if (World is not { ZombieSystem: { } zombies, ZombieMapSystem: { } map })
            return ZSystem.InvalidZombieId;
        if (!zombies.IsDead(ZombieId))
            return ZombieId;
        if (Location.IsNear(default) || source is not ESoldier soldier)
            return ZSystem.InvalidZombieId;
        return map.GetNearestZombieId(Location, new ZMapSystem.NearestFilter
        {
            Range = NextRange,
            SourcePosition = soldier.Position,
            SourceRange = soldier.AttackRange,
        });
    }
}
