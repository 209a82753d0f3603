namespace Kelmora.Foundation;

/// <summary>Writes or reads itself in a scope of the save, with one routine for both directions.</summary>
public interface ISerializable
{
    void Serialize(JBScope scope);
}
