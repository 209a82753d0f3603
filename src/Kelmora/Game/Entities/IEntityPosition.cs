/*
 * Exposes a read-only position, which MonoEntity takes from its transform.
 */
namespace Kelmora;

public interface IEntityPosition
{
    Vector3 Position { get; }
}
