/*
 * Checks the game clock and the frame loop that drives it: scaled and real frame times, the
 * smoothed frame time, splitting long frames into steps, and the limiter. Most tests move a clock
 * by hand and compare exact numbers; one uses the system clock and accepts a wide range. The clock
 * source and the drawing callback are static, so a test that sets them affects whatever runs after
 * it until they are replaced.
 */
namespace Kelmora.Engine.Tests;

public sealed class ClockTests : IDisposable
{
    private readonly TestWorld _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void Now_minus_frame_time_is_always_the_time_of_the_frame_before()
    {
        // At 259,200 seconds neighbouring float values are 1/64 s apart, almost a whole frame, so
        // a loss of precision would show in the exact comparisons.
        Clock.Restart(_world.Time, now: 3 * 24 * 3600);
        foreach (var (passed, scale) in new[] { (1 / 60d, 1f), (0.0123, 0.3f), (5, 1), (0, 1), (1 / 15d, 0), (0.016, 1.7f) })
        {
            var (now, unscaled) = (Clock.Now, Clock.UnscaledNow);
            Clock.TimeScale = scale;
            _world.Step(1, passed);
            Assert.Equal(now, Clock.Now - Clock.FrameTime);
            Assert.Equal(unscaled, Clock.UnscaledNow - Clock.UnscaledFrameTime);
            // A frame counts for at most 0.2 seconds before scaling: the 5 seconds give 0.2, and
            // 0.0123 at scale 0.3 gives 0.00369.
            Assert.Equal(Math.Min(passed, 0.2) * scale, Clock.FrameTime, 1e-6);
        }
    }

    [Fact]
    public void The_smooth_frame_time_follows_the_real_length_of_frames()
    {
        _world.Run(2, 60);
        Assert.Equal(1 / 60f, Clock.SmoothFrameTime, 1e-4f);
        // Half a second is more than the 0.2 that a frame time may reach, so the smooth value must
        // come from the real length.
        _world.Step(30, 0.5);
        Assert.InRange(Clock.SmoothFrameTime, 0.45f, 0.5f);

        // An hour in a minimised window does not count as a slow frame.
        _world.Run(2, 60);
        _world.Step(1, 3600);
        Assert.InRange(Clock.SmoothFrameTime, 1 / 60f, 0.1f);
    }

    [Fact]
    public void A_slow_machine_draws_less_often_but_runs_the_same_steps()
    {
        var steps = new List<float>();
        var behind = new List<double>();
        var pictures = 0;
        _world.Add<Stepper>().Stepped = () =>
        {
            steps.Add(Clock.FrameTime);
            behind.Add((_world.Time.UtcNow - Clock.UtcNow).TotalSeconds);
        };
        Clock.TargetFrameRate = 0;
        FrameLoop.Draw = () => pictures++;
        try
        {
            foreach (var passed in new[] { 0.016, 0.05, 0.12, 3 })
            {
                _world.Time.Advance(passed);
                FrameLoop.Run();
            }
        }
        finally { FrameLoop.Draw = null; }

        Assert.Equal(4, pictures);
        // A step is at most 0.05 long and a run covers at most 0.2. So 0.12 becomes three steps of
        // 0.04, and 3 seconds become four of 0.05, with the rest dropped.
        Assert.Equal([0.016f, 0.05f, 0.04f, 0.04f, 0.04f, 0.05f, 0.05f, 0.05f, 0.05f], steps.Select(step => MathF.Round(step, 3)));
        // The game's time of day trails the real one by the steps still to come, and has caught up
        // at the last step of each run, even after the 3 seconds.
        Assert.Equal([0, 0, 0.08, 0.04, 0, 0.15, 0.1, 0.05, 0], behind.Select(seconds => Math.Round(seconds, 3)));
    }

    [Fact]
    public void The_limiter_keeps_the_target_rate()
    {
        Clock.Use(new SystemClock());
        Clock.TargetFrameRate = 30;
        // The first run is left out of the measurement, which then covers 15 frames of about 0.033
        // seconds.
        FrameLoop.Run();
        var start = Clock.Source.Seconds;
        for (var i = 0; i < 15; i++)
            FrameLoop.Run();
        // After a late frame comes a shorter one, so only the mean is kept. Other programs may take the core away at any time.
        Assert.InRange((Clock.Source.Seconds - start) / 15, 0.031, 0.045);
    }

    [Fact]
    public void Late_wakings_do_not_add_up_and_a_pause_is_not_made_up_for()
    {
        var clock = new LateClock();
        Clock.Use(clock);
        for (var i = 0; i < 600; i++)
        {
            if (i == 300)
                clock.Seconds += 3;
            FrameLoop.Run();
        }
        // 600 frames at 60 per second take 10 seconds, and the pause adds 3. Delays that added up
        // would give 600 * 0.0002 = 0.12 more, and making up for the pause would end near 10.
        Assert.Equal(13, clock.Seconds, 0.05);
    }

    /// <summary>Wakes the caller a little late, as each machine does.</summary>
    private sealed class LateClock : IClock
    {
        public double Seconds { get; set; }

        public DateTime UtcNow => DateTime.UnixEpoch.AddSeconds(Seconds);

        /// <summary>
        /// A moment that has long passed leaves the time as it is, so the clock never runs
        /// backwards.
        /// </summary>
        public void WaitUntil(double seconds) => Seconds = Math.Max(Seconds, seconds + 0.0002);
    }

    private sealed class Stepper : Component
    {
        public Action? Stepped { get; set; }

        protected override void OnFrame() => Stepped?.Invoke();
    }
}
