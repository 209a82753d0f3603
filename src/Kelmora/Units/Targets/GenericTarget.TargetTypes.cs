/*
 * Bit flags for sides: the low four bits cover the player's, the high four the enemy's.
 */
namespace Kelmora.Units;

public readonly partial struct GenericTarget
{
    /// <summary>The sides that may be hit.</summary>
    [Flags]
    public enum TargetTypes : byte
    {
        None = 0,
        Player = 1,
        PlayerAlly = 2,
        AllPlayer = 15,
        EnemyAlly = 16,
        Zombie = 32,
        AllEnemy = 240,
        All = 255,
    }
}
