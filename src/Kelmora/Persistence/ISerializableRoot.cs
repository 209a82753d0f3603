using Kelmora.Foundation;

namespace Kelmora.Persistence;

/// <summary>
/// The object from which a whole save is made. It fills in the save's header when writing, and takes it over when
/// reading.
/// </summary>
public interface ISerializableRoot
{
    void Serialize(JBScope scope, ref PersistenceAdapter.GameMeta meta);
}
