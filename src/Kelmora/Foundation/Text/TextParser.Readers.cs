/*
 * Reads numbers and truth values from a string at an index passed by reference, up to an exclusive
 * end. The steps for sign, digits and fraction move the index as they go. The readers built on
 * them work on a copy and move the caller's index only on success, so after a failure another
 * reader can try the same place. None of them skips white space; the Take methods do that after a
 * successful read.
 */
namespace Kelmora.Foundation;

public partial struct TextParser
{
    private static readonly string[] TrueValues = ["true", "1", "yes"];
    private static readonly string[] FalseValues = ["false", "0", "no"];

    public static bool ReadNegative(string str, ref int r, int end)
    {
        if (r >= end || str[r] != '-')
            return false;

        r++;
        return true;
    }

    public static int ReadNumerator(string str, ref int r, int end)
    {
        var value = 0;
        // Overflow wraps instead of throwing. No digits give 0, so callers compare the index
        // before and after to tell a missing number from a real 0.
        for (; r < end && char.IsAsciiDigit(str[r]); r++)
            value = unchecked(value * 10 + (str[r] - '0'));
        return value;
    }

    public static float ReadDecimal(string str, ref int r, int end)
    {
        if (r >= end || str[r] != '.')
            return 0;

        r++;
        return ReadFraction(str, ref r, end);
    }

    public static int? ReadInt(string str, ref int s) => ReadInt(str, ref s, str.Length);

    public static int? ReadInt(string str, ref int s, int end)
    {
        var r = s;
        var negative = ReadNegative(str, ref r, end);
        var digits = r;
        var value = ReadNumerator(str, ref r, end);
        if (r == digits)
            return null;

        s = r;
        // For "-2147483648" the digits already wrap to int.MinValue, and negating that leaves it
        // unchanged, so the lowest int reads correctly.
        return negative ? unchecked(-value) : value;
    }

    public static int ReadInt(string str, int defaultValue = 0)
    {
        var s = 0;
        return ReadInt(str, ref s) ?? defaultValue;
    }

    public static float? ReadFloat(string str, ref int s) => ReadFloat(str, ref s, str.Length);

    public static float? ReadFloat(string str, ref int s, int end)
    {
        var r = s;
        var negative = ReadNegative(str, ref r, end);
        var digits = r;
        var whole = ReadNumerator(str, ref r, end);
        var value = ReadDecimal(str, ref r, end) + whole;
        // The index also moves for a fraction, so ".5" gives 0.5 without a digit before the point.
        if (r == digits)
            return null;

        s = r;
        return negative ? -value : value;
    }

    public static float ReadFloat(string str, float defaultValue = 0)
    {
        var s = 0;
        return ReadFloat(str, ref s) ?? defaultValue;
    }

    public static bool? ReadBool(string str, ref int s, int end)
    {
        var word = ReadWithin(str, s, end, TrueValues);
        // Must be set before the false words are tried, because they reuse the same variable.
        var value = word is not null;
        word ??= ReadWithin(str, s, end, FalseValues);
        if (word is null)
            return null;

        s += word.Length;
        return value;
    }

    public static Number ReadNumber(string str, ref int s, int end)
    {
        var r = s;
        var number = new Number { Negative = ReadNegative(str, ref r, end) };
        number.NumeratorI = r;
        ReadNumerator(str, ref r, end);
        // Unlike ReadFloat, this needs a digit before the point. The default result has no Source
        // and so is invalid.
        if (r == number.NumeratorI)
            return default;

        number.Source = str;
        number.DecimalI = r;
        if (r < end && str[r] == '.')
        {
            // For "12.5" at index 0, DecimalI becomes 3 and EndI 4; for "12." both are 3, which
            // counts as an integer.
            number.DecimalI = ++r;
            ReadNumerator(str, ref r, end);
        }

        number.EndI = s = r;
        return number;
    }

    private static string? ReadWithin(string str, int s, int end, string[] needles)
    {
        foreach (var needle in needles)
        {
            // ReadMatchNoCase looks at the whole string, so the length check keeps a match from
            // running past end.
            if (s + needle.Length <= end && ReadMatchNoCase(str, s, needle))
                return needle;
        }
        return null;
    }

    private static float ReadFraction(string str, ref int r, int end)
    {
        var value = 0f;
        var place = 1f;
        for (; r < end && char.IsAsciiDigit(str[r]); r++)
        {
            // For "25" this adds 2 * 0.1 and then 5 * 0.01.
            place /= 10;
            value += (str[r] - '0') * place;
        }
        return value;
    }
}
