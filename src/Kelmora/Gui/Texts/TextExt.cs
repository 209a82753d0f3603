using System.Globalization;
using System.Text;

namespace Kelmora.Gui;

/// <summary>Writes numbers and times as all screens show them.</summary>
/// <remarks><see cref="HashifyValue"/> tells whether a text would change, so that it needn't be written every
/// frame.</remarks>
public static partial class TextExt
{
    private const int AnyDecimals = 10;

    // Beyond this, a double has no decimals, and its hundredths don't fit into a long.
    private const double LargestExact = 9e15;

    // The builder is used for one text at a time, on the main thread.
    private static readonly StringBuilder Builder = new();

    public static string StringifyValue(double amnt, NumberFormat format, int maxDecimals = AnyDecimals) =>
        Finish(Builder.AppendValue(amnt, format, maxDecimals));

    public static string StringifyMagnitude(double amnt, double magnitude, string magnitudeSuffix, int maxDecimals) =>
        Finish(Builder.AppendMagnitude(amnt, magnitude, magnitudeSuffix, maxDecimals));

    /// <summary>Writes a count without decimals: 1400 is 1k.</summary>
    public static string StringifyCount(double count)
    {
        var magnitude = GetMagnitude(count);
        return StringifyMagnitude(count, magnitude.Factor, magnitude.Postfix, 0);
    }

    /// <summary>A hash that changes exactly when the text of the value does.</summary>
    public static int HashifyValue(double value, NumberFormat format)
    {
        switch (format)
        {
            case NumberFormat.Integer:
                return Whole(value);
            case NumberFormat.Fraction:
                return unchecked((int)Hundredths(value, 2));
            case NumberFormat.Percent:
                return unchecked((int)(Hundredths(value * 100, 0) / 100));
            default:
                var index = MagnitudeIndex(value);
                var scaled = value / AllMagnitudes[index].Factor;
                var hundredths = Hundredths(scaled, DecimalsOf(scaled, DecimalsFor(format, index)));
                return unchecked((int)(hundredths * AllMagnitudes.Length + index));
        }
    }

    internal static StringBuilder AppendValue(this StringBuilder text, double amnt, NumberFormat format, int maxDecimals = AnyDecimals)
    {
        switch (format)
        {
            case NumberFormat.Integer:
                return text.Append(CultureInfo.InvariantCulture, $"{Whole(amnt)}");
            case NumberFormat.Fraction:
                return text.AppendRounded(amnt, 2);
            case NumberFormat.Percent:
                return text.AppendRounded(amnt * 100, 0).Append('%');
            default:
                var index = MagnitudeIndex(amnt);
                return text.AppendMagnitude(
                    amnt, AllMagnitudes[index].Factor, AllMagnitudes[index].Postfix, Math.Min(DecimalsFor(format, index), maxDecimals));
        }
    }

    private static StringBuilder AppendMagnitude(this StringBuilder text, double amnt, double magnitude, string suffix, int maxDecimals)
    {
        var scaled = amnt / magnitude;
        return text.AppendRounded(scaled, DecimalsOf(scaled, maxDecimals)).Append(suffix);
    }

    private static int DecimalsFor(NumberFormat format, int magnitudeIndex) =>
        magnitudeIndex > 0 ? 2 : format == NumberFormat.Clicker ? 1 : 0;

    private static int DecimalsOf(double scaled, int most) => most >= 2 && scaled < 10 ? 2 : most > 0 && scaled < 100 ? 1 : 0;

    private static int Whole(double value) => (int)Math.Clamp(Math.Floor(value), int.MinValue, int.MaxValue);

    /// <summary>The value rounded as in the text, in hundredths. Halves are rounded away from zero.</summary>
    private static long Hundredths(double value, int decimals) => Math.Abs(value) < LargestExact
        // As a decimal, 1.005 is exactly halfway. As a double it isn't, and would be rounded down.
        ? (long)(decimal.Round((decimal)value, decimals, MidpointRounding.AwayFromZero) * 100)
        : BitConverter.DoubleToInt64Bits(value);

    private static StringBuilder AppendRounded(this StringBuilder text, double value, int decimals)
    {
        if (!(Math.Abs(value) < LargestExact))
            return text.Append(CultureInfo.InvariantCulture, $"{value:0}");
        var hundredths = Hundredths(value, decimals);
        if (hundredths < 0)
            text.Append('-');
        var (whole, rest) = Math.DivRem(Math.Abs(hundredths), 100);
        text.Append(whole);
        if (rest == 0)
            return text;
        text.Append('.').Append((char)('0' + rest / 10));
        return rest % 10 == 0 ? text : text.Append((char)('0' + rest % 10));
    }

    private static string Finish(StringBuilder text)
    {
        var result = text.ToString();
        text.Clear();
        return result;
    }
}
