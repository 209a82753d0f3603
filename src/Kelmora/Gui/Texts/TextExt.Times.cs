/*
 * Writes a time span in the units that a TimeFormat allows. AppendTime goes through the units
 * twice, from years to seconds: first it picks those to show, then it divides the time among them,
 * because rounding needs to know the last one. It does not call ToWholeUnits; a caller that wants
 * the rest cut off applies that beforehand.
 */
using System.Text;

namespace Kelmora.Gui;

public static partial class TextExt
{
    public static string StringifyTime(TimeSpan time, TimeFormat format) => Finish(Builder.AppendTime(time, format));

    /// <summary>
    /// Cuts a time off after its two largest units. Rounding the second one could show a 60 otherwise.
    /// </summary>
    public static TimeSpan ToWholeUnits(this TimeSpan time) =>
        new(time.Ticks - time.Ticks % (time.Days != 0 ? TimeSpan.TicksPerHour : time.Hours != 0 ? TimeSpan.TicksPerMinute : TimeSpan.TicksPerSecond));

    internal static StringBuilder AppendTime(this StringBuilder text, TimeSpan time, in TimeFormat format)
    {
        if (time == TimeSpan.MaxValue)
            return text.Append("--");

        var units = TimeFormat.StringFormats;
        var (first, last, shown) = (-1, -1, 0);
        var left = time.Ticks;
        for (var i = 0; i < units.Length; i++)
        {
            var isEnough = left >= units[i].Ticks;
            var qualifies = format.Get(i) switch
            {
                TimeFormat.ItemVis.Always => true,
                TimeFormat.ItemVis.OptionalPlus => first >= 0 || isEnough,
                TimeFormat.ItemVis.Optional => isEnough,
                _ => false,
            };
            if (!qualifies)
                continue;
            if (first < 0)
                first = i;
            // A unit that does not qualify leaves its amount to the smaller ones: without hours, 2
            // h counts as 120 min.
            left %= units[i].Ticks;
            if (i >= first + format.MaxItems)
                continue;
            // With MaxItems at 2, 1 h 2 min 5 s sets the bits for hours and minutes only, and
            // reads "1h 02m".
            shown |= 1 << i;
            last = i;
        }

        left = time.Ticks;
        var isFirst = true;
        for (var i = 0; i < units.Length; i++)
        {
            if ((shown & 1 << i) == 0)
                continue;
            ref readonly var unit = ref units[i];
            // Only the last unit is rounded, so 1 h 59 min 40 s is "1h 60m".
            var count = i == last ? (long)Math.Round((double)left / unit.Ticks) : FloorDivide(left, unit.Ticks);
            left -= count * unit.Ticks;
            if (!isFirst)
                text.Append(format.Separator);
            if (!isFirst && unit.DigitFmt.Length > 1 && count is >= 0 and < 10)
                text.Append('0');
            text.Append(count).Append(unit.LabelOf(format.LabelFormat));
            isFirst = false;
        }
        return text;
    }

    /// <summary>
    /// Rounds down, so the rest for smaller units is not negative: -90 s in minutes gives -2 and
    /// leaves 30 s, where plain division gives -1 and leaves -30 s.
    /// </summary>
    private static long FloorDivide(long value, long unit) => value / unit - (value % unit < 0 ? 1 : 0);
}
