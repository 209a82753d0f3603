namespace Kelmora.Tests.Game;

public sealed class WorldTimeTests
{
    private static WorldTime Step(double from, double to) => new()
    {
        Time0 = TimeSpan.FromSeconds(from),
        Time1 = TimeSpan.FromSeconds(to),
    };

    [Theory]
    [InlineData(0.9, 2.1, 1, 0, 2)]
    [InlineData(0.9, 2.1, 1, 0.5, 1)]
    [InlineData(1.1, 1.9, 1, 0, 0)]
    [InlineData(30, 630, 60, 0, 10)]
    [InlineData(0, 820_000_000, 0.01, 0, int.MaxValue)]
    [InlineData(0, 5, 0, 0, 0)]
    public void A_step_counts_the_boundaries_it_crosses(double from, double to, float interval, float phase, int ticks) =>
        Assert.Equal(ticks, Step(from, to).GetTicks(interval, phase));

    [Fact]
    public void An_event_a_moment_ahead_reads_as_long_ago()
    {
        var time = Step(0, 10);
        Assert.Equal(2.5f, time.GetTimeSince(time.GetAsInt() - 2500));
        Assert.Equal(4_294_967.5f, time.GetTimeSince(time.GetAsInt() + 1), 1f);
    }

    [Theory]
    [InlineData(30, 60, 30)]
    [InlineData(90, 60, 60)]
    public void A_limit_keeps_the_end(double length, float limit, double left)
    {
        var time = Step(100, 100 + length).LimitDelta(limit);
        Assert.Equal(left, time.Delta.TotalSeconds);
        Assert.Equal(100 + length, time.Time1.TotalSeconds);
    }

    [Theory]
    [InlineData(0.0004f, 0)]
    [InlineData(0.0005f, 1)]
    public void Lengths_round_to_milliseconds(float seconds, double milliseconds) =>
        Assert.Equal(milliseconds, Step(0, 10).WithDelta(seconds).Delta.TotalMilliseconds);
}
