namespace Kelmora.Units;

/// <summary>Shake off everybody around. It is over as soon as it has begun.</summary>
[StandIn]
public sealed class TaskSoldierQuicktimeMelee(World world, uint zombieId) : Task
{
    public World World { get; } = world;
    public uint ZombieId { get; } = zombieId;
}
