using System.IO;

namespace Kelmora.Foundation;

/// <summary>
/// Converts bytes to digits and back. The bytes are one string of bits, the most significant first, of which each digit
/// holds six. There is no padding.
/// </summary>
public abstract partial class JsonBinary
{
    internal const char RunTerminator = '=';

    /// <summary>A digit that stands for a whole zero byte. It can be read, but is never written.</summary>
    internal const char ZeroByte = '@';

    /// <summary>Writes the bytes before the stream's position as digits.</summary>
    public static void Base64ToWriter(MemoryStream memStream, TextWriter writer, bool explicitTerminator = true)
    {
        Span<char> digits = stackalloc char[256];
        var used = 0;
        uint bits = 0;
        var pending = 0;
        foreach (var value in memStream.GetBuffer().AsSpan(0, (int)memStream.Position))
        {
            bits = (bits << 8) | value;
            pending += 8;
            while (pending >= 6)
            {
                pending -= 6;
                digits[used++] = Base64.GetBase64Char((byte)((bits >> pending) & 63));
            }

            if (used < digits.Length - 3)
                continue;
            writer.Write(digits[..used]);
            used = 0;
        }

        if (pending > 0)
            digits[used++] = Base64.GetBase64Char((byte)((bits << (6 - pending)) & 63));
        if (explicitTerminator)
            digits[used++] = RunTerminator;
        writer.Write(digits[..used]);
    }

    /// <summary>
    /// Reads digits up to the terminator or the end, and fills the stream with their bytes, ready to be read.
    /// </summary>
    public static void Base64FromReader(MemoryStream memStream, ReadOnlySpan<char> reader)
    {
        memStream.SetLength(reader.Length);
        var bytes = memStream.GetBuffer();
        var count = 0;
        uint bits = 0;
        var pending = 0;
        foreach (var c in reader)
        {
            if (c == RunTerminator)
                break;
            var width = c == ZeroByte ? 8 : 6;
            bits = (bits << width) | (c == ZeroByte ? 0 : (uint)Base64.GetBase64Index(c));
            pending += width;
            if (pending < 8)
                continue;
            pending -= 8;
            bytes[count++] = (byte)(bits >> pending);
        }

        memStream.SetLength(count);
        memStream.Position = 0;
    }
}
