namespace Kelmora.Foundation;

/// <summary>Reads or writes single values, for the compact forms in <see cref="SerializableExt"/>.</summary>
public interface ISerializer
{
    bool IsReading { get; }
    bool IsWriting { get; }
    bool IsAtEnd { get; }

    /// <returns>Whether a value was read into <paramref name="value"/>.</returns>
    bool Serialize(ref sbyte value);
    bool Serialize(ref byte value);
    bool Serialize(ref short value);
    bool Serialize(ref ushort value);
}
