/*
 * Adds to IEntityLevel a call through which others set the level.
 */
namespace Kelmora;

public interface IEntitySetLevel : IEntityLevel
{
    void SetSelfLevel(int level);
}
