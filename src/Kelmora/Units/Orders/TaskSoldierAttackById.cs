namespace Kelmora.Units;

/// <summary>Fight one zombie, and then whoever stands where it fell.</summary>
[StandIn]
public sealed class TaskSoldierAttackById(World world, uint zombieId) : TaskSoldierAttack(world), ITaskLocation
{
    public uint ZombieId { get; } = zombieId;

    public Vector3 Location { get; private set; }
    public bool EnableCameraOffset => true;

    public override bool GetIsEclipsed(Task newer) =>
        base.GetIsEclipsed(newer) || newer is TaskSoldierAttackById other && other.ZombieId == ZombieId;
}
