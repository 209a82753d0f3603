/*
 * Gives read-only access to a level; IEntityLevelable extends it with paid level-ups.
 */
namespace Kelmora;

public interface IEntityLevel
{
    int Level { get; }
}
