namespace Kelmora.Foundation;

/// <summary>An object that is saved only while <see cref="GetRequiresSerialization"/> returns true.</summary>
public interface ISerializableCondition
{
    bool GetRequiresSerialization();
}
