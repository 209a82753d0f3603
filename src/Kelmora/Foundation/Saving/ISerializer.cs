namespace Kelmora.Foundation;

/// <summary>The little that the compact encodings of <see cref="SerializableExt"/> need to write or read values.</summary>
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
