using System.Text;

namespace Kelmora.Foundation;

/// <summary>The base64url digits in which save documents and short keys are written.</summary>
public static class Base64
{
    private const string Digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_";
    private const int MaxDigits = 6;

    public static char GetBase64Char(byte b6) => Digits[b6];

    /// <summary>
    /// The value of a digit, or -1 when the character is none. Also accepts "+" and "/" of the standard alphabet.
    /// </summary>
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
    /// Returns the number in base64url digits, the most significant first. When a builder is given, the digits are
    /// inserted at its start instead, and the result is an empty text.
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
