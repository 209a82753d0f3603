namespace Kelmora.Zombies;

/// <summary>Something in the world that the horde has to do with.</summary>
public abstract class ZombieComponent : Component
{
    public World? World { get; private set; }
    public ZSystem? ZombieSystem => World?.ZombieSystem;
    public ZMapSystem? ZombieMapSystem => World?.ZombieMapSystem;

    protected override void OnCreate() => World = GetAbove<World>();
}
