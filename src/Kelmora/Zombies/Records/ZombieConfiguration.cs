namespace Kelmora.Zombies;

/// <summary>The numbers of a zombie kind. All zero stands for no kind.</summary>
public struct ZombieConfiguration
{
    /// <summary>Units a second.</summary>
    public float WalkSpeed;

    /// <summary>Units a second, in a hurry.</summary>
    public float Speed;

    public ZombieBehaviourFlags Behaviours;
    public int HPBase;

    /// <summary>Up to one less than this many hit points come on top.</summary>
    public int HPRandom;

    /// <summary>Only kinds with 0 are heard in the horde.</summary>
    public int AudioIndex;

    public readonly bool HasBehaviourFlag(ZombieBehaviourFlags flag) => (Behaviours & flag) != 0;
}
