using System.IO;

namespace Kelmora.Foundation;

/// <summary>Bytes to digits and back: one bit string, six bits a digit, most significant first, nothing filled up.</summary>
public abstract partial class JsonBinary
{
    internal const char RunTerminator = '=';

    /// <summary>Stands for a whole zero byte in a run; read, never written.</summary>
    internal const char ZeroByte = '@';

    /// <summary>Writes the bytes in front of the buffer's position as one run.</summary>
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

    /// <summary>Fills the buffer with the bytes of a run, up to its terminator or end, and rewinds it.</summary>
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
