namespace Kelmora.Units;

/// <summary>Go there, and fight whoever comes near on the way.</summary>
[StandIn]
public class TaskSoldierAttackMove : TaskMove
{
    public float AttackRange;

    /// <summary>Stands still for who is ahead and this near.</summary>
    public float HaltRange;

    public uint TargetZombieId = uint.MaxValue;
    public bool IncludeNonAggro;

    public TaskSoldierAttackMove(World world, Vector3 location, float range, bool isTerrain = false) : base(location, isTerrain)
    {
        World = world;
        AttackRange = range;
        HaltRange = StopRange;
    }

    public World World { get; }
}
