namespace Kelmora.Zombies;

/// <summary>The present state of a zombie.</summary>
[Flags]
public enum ZombieFlags : byte
{
    None = 0,

    /// <summary>The zombie goes for a target.</summary>
    Attacking = 1,

    /// <summary>The zombie takes no new target, no push and no stun.</summary>
    Uninterruptable = 4,

    /// <summary>The animation goes on out of view, because the game reads its time.</summary>
    RequireAnimFrames = 8,

    /// <summary>The zombie is in the camera's view.</summary>
    Visible = 16,

    LOSVisible = 32,

    /// <summary>The zombie came by the roads of the horde.</summary>
    Nightwalker = 64,

    /// <summary>The zombie came with a wave.</summary>
    BattleZombie = 64,
}
