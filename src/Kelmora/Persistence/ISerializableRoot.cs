using Kelmora.Foundation;

namespace Kelmora.Persistence;

/// <summary>The object a whole save is made of; it fills the save's header, or learns it.</summary>
public interface ISerializableRoot
{
    void Serialize(JBScope scope, ref PersistenceAdapter.GameMeta meta);
}
