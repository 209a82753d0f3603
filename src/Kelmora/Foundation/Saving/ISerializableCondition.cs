namespace Kelmora.Foundation;

/// <summary>Is saved only at times.</summary>
public interface ISerializableCondition
{
    bool GetRequiresSerialization();
}
