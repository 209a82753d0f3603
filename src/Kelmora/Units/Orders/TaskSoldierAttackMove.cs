using Kelmora.Zombies;

namespace Kelmora.Units;

/// <summary>The order to walk to a place and fight the zombies that come near on the way.</summary>
public class TaskSoldierAttackMove : TaskMove
{
    public float AttackRange;

    /// <summary>A unit stands still for a zombie ahead that is nearer than this, in metres.</summary>
    public float HaltRange;

    public uint TargetZombieId = ZSystem.InvalidZombieId;
    public bool IncludeNonAggro;

    public TaskSoldierAttackMove(World world, Vector3 location, float range, bool isTerrain = false) : base(location, isTerrain)
    {
        World = world;
        AttackRange = range;
        HaltRange = StopRange;
    }

    public World World { get; }

    public override void UpdateTarget(MonoEntity source, ref TaskTarget target)
    {
        if (World is not { IsInitialised: true, ZombieSystem: { } zombies, ZombieMapSystem: { } map })
            return;
        TargetZombieId = source is ESoldier { EnableAutoAttack: false }
            ? ZSystem.InvalidZombieId
            : map.GetPriorityTargetZombie(source.Position, AttackRange, Location, TargetZombieId, IncludeNonAggro);
        var goal = GetPlace(source);
        if (TargetZombieId != ZSystem.InvalidZombieId)
        {
            var toZombie = zombies.GetZombie(TargetZombieId).Position - source.Position;
            if (Vector3.Dot(toZombie, Location - source.Position) > 0 && toZombie.LengthSquared() <= HaltRange * HaltRange)
                goal = default;
        }
        if (goal.IsNear(default))
            target.ClearLocation();
        else
            target.SetLocation(goal);
        target.SetTarget(zombies, TargetZombieId);
    }
}
