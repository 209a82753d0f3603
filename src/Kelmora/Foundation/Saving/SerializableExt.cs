using System.Text;

namespace Kelmora.Foundation;

/// <summary>
/// Compact forms of common values in save documents. Each method both reads and writes. On an invalid scope, counts
/// become 0 and texts empty.
/// </summary>
public static partial class SerializableExt
{
    private const int GroupBits = 7;
    private const byte GroupMask = 127;
    private const byte MoreFollows = 128;

    private static readonly StringBuilder Builder = new();

    /// <summary>Stores a count in as few bytes as possible, with 7 bits in each, the least significant first.</summary>
    /// <returns>Whether a value was read into <paramref name="count"/>.</returns>
    public static bool SerializeVariant<T>(this T serializer, ref ulong count) where T : ISerializer
    {
        if (serializer.IsWriting)
        {
            for (var rest = count; ; rest >>= GroupBits)
            {
                var isLast = rest <= GroupMask;
                serializer.SerializeInline((byte)(isLast ? rest : (rest & GroupMask) | MoreFollows));
                if (isLast)
                    return false;
            }
        }

        count = 0;
        for (var shift = 0; ; shift += GroupBits)
        {
            byte group = 0;
            var isRead = serializer.Serialize(ref group);
            if (shift < 64)
                count |= (ulong)(group & GroupMask) << shift;
            if ((group & MoreFollows) == 0)
                return isRead;
        }
    }

    public static bool SerializeVariant<T>(this T serializer, ref uint count) where T : ISerializer
    {
        ulong wide = count;
        var isRead = serializer.SerializeVariant(ref wide);
        count = (uint)wide;
        return isRead;
    }

    /// <summary>
    /// Stores a number of either sign, small ones in one byte: positive numbers take the odd
    /// codes, others the even ones.
    /// </summary>
    public static bool SerializeVariant<T>(this T serializer, ref int count) where T : ISerializer
    {
        var code = unchecked((uint)(count > 0 ? 2 * count - 1 : -2 * count));
        if (!serializer.SerializeVariant(ref code))
            return false;
        count = (code & 1) != 0 ? (int)((code >> 1) + 1) : -(int)(code >> 1);
        return true;
    }

    /// <summary>
    /// Stores a short ASCII text without its length: every character except the last has its high bit set.
    /// </summary>
    public static bool SerializeB128<T>(this T serializer, ref string? str) where T : ISerializer
    {
        if (serializer.IsWriting)
        {
            if (string.IsNullOrEmpty(str))
            {
                serializer.SerializeInline((byte)0);
                return false;
            }

            for (var i = 0; i < str.Length; i++)
            {
                var character = (byte)(str[i] & GroupMask);
                serializer.SerializeInline(i < str.Length - 1 ? (byte)(character | MoreFollows) : character);
            }

            return false;
        }

        Builder.Clear();
        while (!serializer.IsAtEnd)
        {
            var character = serializer.SerializeInline((byte)0);
            if (character == 0)
                break;
            Builder.Append((char)(character & GroupMask));
            if ((character & MoreFollows) == 0)
                break;
        }

        str = Builder.ToString();
        return serializer.IsReading;
    }

    /// <returns>The value that was written or read.</returns>
    public static byte SerializeInline<T>(this T serializer, byte value) where T : ISerializer
    {
        serializer.Serialize(ref value);
        return value;
    }

    public static ushort SerializeInline<T>(this T serializer, ushort value) where T : ISerializer
    {
        serializer.Serialize(ref value);
        return value;
    }
}
