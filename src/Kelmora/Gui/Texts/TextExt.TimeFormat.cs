namespace Kelmora.Gui;

public static partial class TextExt
{
    /// <summary>Which units of a time span are shown, and how they are named.</summary>
    public record struct TimeFormat
    {
        /// <summary>The two largest units, down to seconds: 1m 05s.</summary>
        public static readonly TimeFormat TinySecondsPlus = new(ItemVis.Always, ItemVis.OptionalPlus) { MaxItems = 2, LabelFormat = LabelFormats.Tiny };

        public static readonly TimeFormat TinyMinutesPlus =
            new(ItemVis.Never, ItemVis.Always, ItemVis.OptionalPlus) { MaxItems = 2, LabelFormat = LabelFormats.Tiny };

        public static readonly TimeFormat TinyHoursPlus =
            new(ItemVis.Never, ItemVis.Never, ItemVis.Always, ItemVis.OptionalPlus, ItemVis.OptionalPlus) { MaxItems = 2, LabelFormat = LabelFormats.Tiny };

        /// <summary>1 min 05 sec.</summary>
        public static readonly TimeFormat SmallSecondsPlus = new(ItemVis.Always, ItemVis.OptionalPlus) { LabelFormat = LabelFormats.Small };

        public static readonly TimeFormat SmallMinutesPlus = new(ItemVis.Never, ItemVis.Always, ItemVis.OptionalPlus) { LabelFormat = LabelFormats.Small };

        /// <summary>1 minutes 05 seconds.</summary>
        public static readonly TimeFormat NormalSecondsPlus = new(ItemVis.Always, ItemVis.OptionalPlus);

        public static readonly TimeFormat NormalMinutesPlus = new(ItemVis.Never, ItemVis.Always, ItemVis.OptionalPlus);

        /// <summary>Only the units that are not 0. A time span of 0 gives an empty text.</summary>
        public static readonly TimeFormat SmallConcise = new(ItemVis.Optional, ItemVis.Optional) { LabelFormat = LabelFormats.Small };

        /// <summary>1:02:05, or 1:05.</summary>
        public static readonly TimeFormat ColonHhMMSS =
            new(ItemVis.Always, ItemVis.Always, ItemVis.OptionalPlus) { LabelFormat = LabelFormats.None, Separator = ":" };

        public static readonly TimeFormat ColonHHMM =
            new(ItemVis.Never, ItemVis.Always, ItemVis.OptionalPlus) { LabelFormat = LabelFormats.None, Separator = ":" };

        public ItemVis Seconds;
        public ItemVis Minutes;
        public ItemVis Hours;
        public ItemVis Days;
        public ItemVis Years;

        /// <summary>How many units are shown at most, counted from the first, also those left out in between.</summary>
        public int MaxItems = 3;

        public LabelFormats LabelFormat = LabelFormats.Normal;
        public string Separator = " ";

        public TimeFormat(ItemVis seconds, ItemVis minutes) : this(seconds, minutes, minutes, minutes, minutes)
        {
        }

        public TimeFormat(ItemVis seconds, ItemVis minutes, ItemVis hours) : this(seconds, minutes, hours, hours, hours)
        {
        }

        public TimeFormat(ItemVis seconds, ItemVis minutes, ItemVis hours, ItemVis days, ItemVis years)
        {
            Seconds = seconds;
            Minutes = minutes;
            Hours = hours;
            Days = days;
            Years = years;
        }

        /// <summary>When a unit is shown.</summary>
        public enum ItemVis
        {
            Always = 0,

            /// <summary>When the unit is not 0, or a larger one is shown.</summary>
            OptionalPlus = 1,

            /// <summary>When the unit is not 0.</summary>
            Optional = 2,

            Never = 3,
        }

        public enum LabelFormats
        {
            None = 0,
            Tiny = 1,
            Small = 2,
            Normal = 3,
        }

        /// <summary>When a unit is shown, by its index: from 0 for years to 4 for seconds.</summary>
        public readonly ItemVis Get(int i) => i switch
        {
            0 => Years,
            1 => Days,
            2 => Hours,
            3 => Minutes,
            4 => Seconds,
            _ => throw new NotImplementedException($"Time spans have no unit {i}."),
        };

        public TimeFormat SetLabel(LabelFormats label, string separator)
        {
            LabelFormat = label;
            Separator = separator;
            return this;
        }

        public TimeFormat SetItems(int count)
        {
            MaxItems = count;
            return this;
        }

        /// <summary>How one unit is written.</summary>
        /// <param name="DigitFmt">"00" for two digits, except when the unit comes first.</param>
        public readonly record struct StringFormat(long Ticks, string DigitFmt, string None, string Tiny, string Short, string Normal)
        {
            public string LabelOf(LabelFormats format) => format switch
            {
                LabelFormats.Tiny => Tiny,
                LabelFormats.Small => Short,
                LabelFormats.Normal => Normal,
                _ => None,
            };
        }

        internal static readonly StringFormat[] StringFormats =
        [
            new(365 * TimeSpan.TicksPerDay, "0", "", "y", " yrs", " years"),
            new(TimeSpan.TicksPerDay, "0", "", "d", " days", " days"),
            new(TimeSpan.TicksPerHour, "0", "", "h", " hrs", " hours"),
            new(TimeSpan.TicksPerMinute, "00", "", "m", " min", " minutes"),
            new(TimeSpan.TicksPerSecond, "00", "", "s", " sec", " seconds"),
        ];
    }
}
