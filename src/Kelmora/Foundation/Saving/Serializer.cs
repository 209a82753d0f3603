namespace Kelmora.Foundation;

/// <summary>
/// Writes or reads plain little-endian records. One method lists the fields of a record and works in both directions.
/// </summary>
public abstract class Serializer
{
    public abstract bool IsReading { get; }
    public bool IsWriting => !IsReading;

    /// <returns>Whether a value was read into <paramref name="data"/>.</returns>
    public abstract bool Serialize(ref short data);
    public abstract bool Serialize(ref ushort data);
    public abstract bool Serialize(ref int data);
    public abstract bool Serialize(ref float data);
    public abstract bool Serialize(ref byte data);
    public abstract bool Serialize(ref sbyte data);

    /// <summary>For a value that can't be passed by reference. Returns the value that was written or read.</summary>
    public byte SerializeInline(byte value)
    {
        Serialize(ref value);
        return value;
    }

    public sbyte SerializeInline(sbyte value)
    {
        Serialize(ref value);
        return value;
    }

    public short SerializeInline(short value)
    {
        Serialize(ref value);
        return value;
    }

    public ushort SerializeInline(ushort value)
    {
        Serialize(ref value);
        return value;
    }

    public int SerializeInline(int value)
    {
        Serialize(ref value);
        return value;
    }

    public float SerializeInline(float value)
    {
        Serialize(ref value);
        return value;
    }
}
