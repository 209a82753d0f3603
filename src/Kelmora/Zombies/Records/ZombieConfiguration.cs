namespace Kelmora.Zombies;

/// <summary>The numbers of a zombie kind. All zero stands for no kind.</summary>
public struct ZombieConfiguration
{
    /// <summary>The speed of walking, in metres a second.</summary>
    public float WalkSpeed;

    /// <summary>The speed of running, in metres a second.</summary>
    public float Speed;

    public ZombieBehaviourFlags Behaviours;
    public int HPBase;

    /// <summary>A random number below this is added to the hit points.</summary>
    public int HPRandom;

    /// <summary>Only kinds with 0 are heard in the horde.</summary>
    public int AudioIndex;

    public readonly bool HasBehaviourFlag(ZombieBehaviourFlags flag) => (Behaviours & flag) != 0;
}
