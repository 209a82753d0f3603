namespace Kelmora.Zombies;

/// <summary>A component that has to do with the horde.</summary>
public abstract class ZombieComponent : Component
{
    public World? World { get; private set; }
    public ZSystem? ZombieSystem => World?.ZombieSystem;
    public ZMapSystem? ZombieMapSystem => World?.ZombieMapSystem;

    protected override void OnCreate() => World = GetAbove<World>();
}
