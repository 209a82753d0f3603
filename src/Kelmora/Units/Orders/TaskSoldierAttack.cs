namespace Kelmora.Units;

/// <summary>The order to fight a target.</summary>
public abstract class TaskSoldierAttack(World? world) : Task
{
    public World? World { get; } = world;
}
