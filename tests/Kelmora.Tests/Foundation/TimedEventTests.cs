using Kelmora.Foundation;

namespace Kelmora.Tests.Foundation;

public sealed class TimedEventTests : TestWorld
{
    [Fact]
    public void An_event_that_never_happened_is_infinitely_old()
    {
        var never = default(TimedEvent);
        never.SetNoNotify();
        Assert.True(never.IsSet);
        foreach (var timed in new[] { never, TimedEvent.DefaultOn, TimedEvent.DefaultOff })
        {
            Assert.Equal(float.MaxValue, timed.TimeSinceEvent);
            Assert.False(timed.FramePassesTime(1));
            Assert.Equal(0, timed.GetFrameTicks(2));
        }

        Assert.Equal((-10, -1), (TimedEvent.DefaultOff.EventTime, TimedEvent.DefaultOff.TimeSinceState(true)));
        never.SetEventTime(-20, true);
        Assert.Equal(-9, never.EventTime);
    }

    [Fact]
    public void Only_real_changes_restart_a_checked_event()
    {
        TimedEvent timed = false;
        Step(1, 0.1);
        Assert.True(timed.SetChecked());
        Step(1, 0.1);
        Assert.False(timed.SetChecked());
        Assert.Equal(0.1f, timed.TimeSinceEvent, 3);

        timed.Clear();
        Step(1, 0.1);
        timed.Clear();
        Assert.Equal(0.1f, timed.TimeSinceState(false), 3);
        timed.Set();
        Assert.Equal(0, timed.TimeSinceEvent);
    }

    [Fact]
    public void Beats_fall_into_the_frames_that_reach_them()
    {
        Step(1, 0.19);
        var flag = TimedEvent.Now;
        TimedEvent<int> value = 3;
        List<int> flagTicks = [], valueTicks = [];
        List<bool> intervals = [], passes = [];
        for (var frame = 0; frame < 6; frame++)
        {
            flagTicks.Add(flag.GetFrameTicks(rate: 2));
            valueTicks.Add(value.GetFrameTicks(interval: 0.5f));
            intervals.Add(value.FramePassesInterval(0.5f));
            passes.Add(flag.FramePassesTime(0.5f));
            Step(1, 0.19);
        }

        // Ages 0, 0.19, 0.38, 0.57, 0.76, 0.95.
        Assert.Equal([1, 0, 0, 1, 0, 0], flagTicks);
        Assert.Equal([0, 0, 0, 1, 0, 0], valueTicks);
        Assert.Equal([false, true, false, true, false, false], intervals);
        Assert.Equal([false, false, false, true, false, false], passes);
    }

    [Fact]
    public void Timed_values_are_equal_by_value_and_objects_by_identity()
    {
        TimedEvent<int> early = 3;
        Step(1, 0.1);
        TimedEvent<int> late = 3;
        Assert.Equal(early, late);
        Assert.True(early == 3 && 4 != early);
        Assert.NotEqual(early.EventTime, late.EventTime);

        var text = new string('x', 2);
        TimedEvent<string> held = text;
        Assert.True(held == text && held != new string('x', 2));

        Step(1, 0.1);
        late.Clear();
        Assert.Equal((0, false, 0f), (late.Value, late.IsSet, late.TimeSinceEvent));
        Assert.Equal(TimedEvent.Clock + 10, default(TimedEvent<int>).TimeSinceEvent);
    }
}
