using System.IO;
using Kelmora.Foundation;

namespace Kelmora.Mathematics;

/// <summary>Converts exact numbers to and from floats, and saves them and short texts.</summary>
public static class XMathBridge
{
    public static Vector2 ToFloatVector2(this XVector2 v) => new(v.X.ToFloat(), v.Y.ToFloat());
    public static Vector3 ToFloatVector3(this XVector3 v) => new(v.X.ToFloat(), v.Y.ToFloat(), v.Z.ToFloat());
    public static XVector2 ToXVector2(this Vector2 v) => new(XReal.Create(v.X), XReal.Create(v.Y));
    public static XVector3 ToXVector3(this Vector3 v) => new(XReal.Create(v.X), XReal.Create(v.Y), XReal.Create(v.Z));

    /// <summary>
    /// Saves a number in one byte, with some fraction bits. Writing changes the caller's value to the one that reading
    /// will give.
    /// </summary>
    public static bool SerializeLQ(this Serializer serializer, ref XReal value, int decBits)
    {
        var shift = XReal.SHIFT_AMOUNT - decBits;
        var kept = serializer.SerializeInline((byte)(value.RawValue >> shift));
        value = new XReal((long)kept << shift);
        return serializer.IsReading;
    }

    /// <summary>Saves a short text: its length in one byte, then its characters.</summary>
    public static bool Serialize(this Serializer serializer, ref FixedText32 value)
    {
        int length = serializer.SerializeInline((byte)value.Length);
        if (length > FixedText32.Capacity)
            throw new InvalidDataException($"A name of {length} bytes; {FixedText32.Capacity} fit.");

        Span<byte> utf8 = stackalloc byte[length];
        if (serializer.IsWriting)
            value.Utf8.CopyTo(utf8);

        foreach (ref var character in utf8)
            serializer.Serialize(ref character);

        value = new FixedText32(utf8);
        return serializer.IsReading;
    }
}
