namespace Kelmora.Foundation;

/// <summary>
/// Writes or reads plain little-endian records: one routine names its fields once and works both ways.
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

    /// <summary>For what cannot be passed by reference: returns the value written, or the one read.</summary>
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
