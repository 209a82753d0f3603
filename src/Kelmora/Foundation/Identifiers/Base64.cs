using System.Text;

namespace Kelmora.Foundation;

/// <summary>The base64url digits of save documents and of short keys made from numbers.</summary>
public static class Base64
{
    private const string Digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_";
    private const int MaxDigits = 6;

    public static char GetBase64Char(byte b6) => Digits[b6];

    /// <summary>The digit's value, or -1. Takes "+" and "/" of the standard alphabet too.</summary>
    public static int GetBase64Index(char c) => c switch
    {
        >= 'A' and <= 'Z' => c - 'A',
        >= 'a' and <= 'z' => c - 'a' + 26,
        >= '0' and <= '9' => c - '0' + 52,
        '-' or '+' => 62,
        '_' or '/' => 63,
        _ => -1,
    };

    /// <summary>
    /// The number in digits, most significant first. With a builder they are put in front of what it holds,
    /// and the result is empty.
    /// </summary>
    public static string GetBase64Str(int hash, StringBuilder? builder = null, int minDigits = 1)
    {
        Span<char> digits = stackalloc char[MaxDigits];
        var first = MaxDigits;
        for (var i = 0; i < MaxDigits; i++)
        {
            var rest = (uint)hash >> (6 * i);
            if (i >= minDigits && rest == 0)
                break;
            digits[--first] = GetBase64Char((byte)(rest & 63));
        }

        if (builder is null)
            return new string(digits[first..]);
        builder.Insert(0, digits[first..]);
        return "";
    }
}
