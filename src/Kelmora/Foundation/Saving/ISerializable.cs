namespace Kelmora.Foundation;

/// <summary>An object that writes itself to a save and reads itself from one, both in the same method.</summary>
public interface ISerializable
{
    void Serialize(JBScope scope);
}
