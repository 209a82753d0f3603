namespace Kelmora.Zombies;

/// <summary>What a zombie is at the moment.</summary>
[Flags]
public enum ZombieFlags : byte
{
    None = 0,

    /// <summary>Goes for a target.</summary>
    Attacking = 1,

    /// <summary>Takes no new target, no push and no stun.</summary>
    Uninterruptable = 4,

    /// <summary>Its animation goes on out of view, because the game reads its time.</summary>
    RequireAnimFrames = 8,

    /// <summary>In the camera's view.</summary>
    Visible = 16,

    LOSVisible = 32,

    /// <summary>Came by the roads of the horde.</summary>
    Nightwalker = 64,

    /// <summary>Came with a wave.</summary>
    BattleZombie = 64,
}
