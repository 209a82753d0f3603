using Kelmora.Engine.Interface;
using Kelmora.Gui;
using TimeFormat = Kelmora.Gui.TextExt.TimeFormat;

namespace Kelmora.Tests.Gui;

public sealed class TextFormatTests
{
    private static readonly double[] Steps = [0, 0.004, 0.996, 1.12, 1.125, 9.94, 9.996, 10.04, 12.5, 99.96, 100, 999.4, 999.6, 1120, 1125, 9999, 12345,
        999_999, 1e6, 2.5e6, 1e18, -2.1, -5000];

    [Theory]
    [InlineData(1234, NumberFormat.Clicker, 10, "1.23k")]
    [InlineData(12345, NumberFormat.Clicker, 10, "12.3k")]
    [InlineData(123456, NumberFormat.Clicker, 10, "123k")]
    [InlineData(2500000, NumberFormat.Clicker, 10, "2.5m")]
    [InlineData(12.5, NumberFormat.Clicker, 10, "12.5")]
    [InlineData(150, NumberFormat.Clicker, 10, "150")]
    [InlineData(1234, NumberFormat.Clicker, 1, "1.2k")]
    [InlineData(999_999, NumberFormat.Clicker, 10, "1000k")]
    [InlineData(-5000, NumberFormat.Clicker, 10, "-5000")]
    [InlineData(1125, NumberFormat.Clicker, 10, "1.13k")]
    [InlineData(12.5, NumberFormat.ClickerFraction, 10, "13")]
    [InlineData(2.9, NumberFormat.Integer, 10, "2")]
    [InlineData(-2.1, NumberFormat.Integer, 10, "-3")]
    [InlineData(1e12, NumberFormat.Integer, 10, "2147483647")]
    [InlineData(2.3456, NumberFormat.Fraction, 10, "2.35")]
    [InlineData(0.256, NumberFormat.Percent, 10, "26%")]
    public void A_number_reads_as_the_player_expects(double value, NumberFormat format, int decimals, string text) =>
        Assert.Equal(text, TextExt.StringifyValue(value, format, decimals));

    [Theory]
    [InlineData(1400, "1k")]
    [InlineData(2600, "3k")]
    public void A_count_is_whole(double count, string text) => Assert.Equal(text, TextExt.StringifyCount(count));

    [Fact]
    public void A_key_changes_exactly_when_the_text_does()
    {
        foreach (var format in Enum.GetValues<NumberFormat>())
            foreach (var a in Steps)
                foreach (var b in Steps)
                {
                    var (textA, textB) = (TextExt.StringifyValue(a, format), TextExt.StringifyValue(b, format));
                    Assert.True(textA == textB == (TextExt.HashifyValue(a, format) == TextExt.HashifyValue(b, format)), $"{format}: {a} {textA}, {b} {textB}");
                }
    }

    public static TheoryData<string, string[]> Spans => new()
    {
        { "0:00:45", ["45s", "45 sec", "1 minutes", "0:45", "45 sec", "1m", "0h", "1 min", "45 seconds", "1"] },
        { "0:01:05", ["1m 05s", "1 min 05 sec", "1 minutes", "1:05", "1 min 05 sec", "1m", "0h", "1 min", "1 minutes 05 seconds", "1"] },
        { "1:02:05",
            ["1h 02m", "1 hrs 02 min 05 sec", "1 hours 02 minutes", "1:02:05", "1 hrs 02 min 05 sec", "1h 02m", "1h", "1 hrs 02 min",
                "1 hours 02 minutes 05 seconds", "1:02"] },
        { "2.03:04:05",
            ["2d 3h", "2 days 3 hrs 04 min", "2 days 3 hours 04 minutes", "2:3:04", "2 days 3 hrs 04 min", "2d 3h", "2d 3h", "2 days 3 hrs 04 min",
                "2 days 3 hours 04 minutes", "2:3:04"] },
        { "0:00:00", ["0s", "0 sec", "0 minutes", "0:00", "", "0m", "0h", "0 min", "0 seconds", "0"] },
        { "3.00:00:00",
            ["3d 0h", "3 days 0 hrs 00 min", "3 days 0 hours 00 minutes", "3:0:00", "3 days", "3d 0h", "3d 0h", "3 days 0 hrs 00 min",
                "3 days 0 hours 00 minutes", "3:0:00"] },
        { "1:59:40",
            ["1h 60m", "1 hrs 59 min 40 sec", "1 hours 60 minutes", "1:59:40", "1 hrs 59 min 40 sec", "1h 60m", "2h", "1 hrs 60 min",
                "1 hours 59 minutes 40 seconds", "1:60"] },
    };

    [Theory]
    [MemberData(nameof(Spans))]
    public void A_time_reads_as_its_layout_says(string span, string[] texts)
    {
        TimeFormat[] formats =
        [
            TimeFormat.TinySecondsPlus, TimeFormat.SmallSecondsPlus, TimeFormat.NormalMinutesPlus, TimeFormat.ColonHhMMSS, TimeFormat.SmallConcise,
            TimeFormat.TinyMinutesPlus, TimeFormat.TinyHoursPlus, TimeFormat.SmallMinutesPlus, TimeFormat.NormalSecondsPlus, TimeFormat.ColonHHMM,
        ];
        Assert.Equal(texts, formats.Select(format => TextExt.StringifyTime(TimeSpan.Parse(span), format)));
        Assert.All(formats, format => Assert.Equal("--", TextExt.StringifyTime(TimeSpan.MaxValue, format)));
    }

    [Theory]
    [InlineData("00:29:59.7", "29m 59s")]
    [InlineData("01:59:40", "1h 59m")]
    [InlineData("1.23:59:40", "1d 23h")]
    public void A_time_that_runs_never_reads_sixty(string span, string text) =>
        Assert.Equal(text, TextExt.StringifyTime(TimeSpan.Parse(span).ToWholeUnits(), TextExt.TimeFormat.TinySecondsPlus));

    [Fact]
    public void Placeholders_take_their_values_and_texts_without_new_values_stay_as_they_are()
    {
        using var log = new LogRecorder();
        var page = RectObjects.NewRect("page");
        Text level = Add("Level {{Level}} of {{Most}}"), both = Add("{{Level}}{{Level}}"), still = Add("Close"), broken = Add("a {{Level}} b {{c");
        var texts = new DynamicText(level, both, still, broken, null);
        Assert.True(texts.SetDynamic("Level", -1, NumberFormat.Integer));
        Assert.False(texts.SetDynamic("Level", -1.0, NumberFormat.Integer));
        Assert.False(texts.SetDynamic("Nothing", "x"));
        texts.Push();
        Assert.Equal(["Level -1 of !@#$Y@^$", "-1-1", "Close", "a -1"], new[] { level, both, still, broken }.Select(text => text.Value));
        Assert.Equal(2, log.Errors.Count);

        both.Value = "written by hand";
        texts.SetDynamic("Most", "9");
        texts.Push();
        Assert.Equal(("Level -1 of 9", "written by hand"), (level.Value, both.Value));

        // The same time has another text in another format.
        var item = texts.GetDynamic("Level");
        Assert.True(item.SetValue(TimeSpan.FromSeconds(65), TimeFormat.TinySecondsPlus) && item.SetValue(TimeSpan.FromSeconds(65), TimeFormat.ColonHhMMSS));
        Assert.False(texts.GetDynamic("Nothing").IsValid || texts.GetDynamic("Nothing").SetValue("x"));

        Text Add(string value)
        {
            var text = page.AddRect<Text>("text");
            text.Value = value;
            return text;
        }
    }
}
