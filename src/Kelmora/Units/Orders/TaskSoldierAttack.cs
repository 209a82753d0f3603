namespace Kelmora.Units;

/// <summary>Fight somebody.</summary>
public abstract class TaskSoldierAttack(World? world) : Task
{
    public World? World { get; } = world;
}
