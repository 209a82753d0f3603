namespace Kelmora.Zombies;

/// <summary>What the zombies of a kind do.</summary>
[Flags]
public enum ZombieBehaviourFlags : ushort
{
    None = 0,

    /// <summary>The zombie attacks a soldier who hits it.</summary>
    AttackSource = 1,

    /// <summary>The zombie looks for targets and follows lures by itself.</summary>
    AttackInRange = 2,

    MeleeAttack = 4,

    /// <summary>The zombie bursts when it dies.</summary>
    Boomer = 256,

    Burrow = 512,
    Viner = 1024,
    Seeder = 2048,
    Auora = 4096,
    Slimer = 8192,
}
