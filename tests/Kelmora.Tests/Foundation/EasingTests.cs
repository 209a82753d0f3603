/*
 * Checks the easing functions against hand-computed values and at their limits. Plain curves map a
 * progress to a value, stateful ones give the share of the remaining way to cover in the current
 * frame, and movers carry a value towards a target, some with a velocity passed by reference. The
 * exact comparisons matter where a value must land on its target and not merely come near it.
 */
using Kelmora.Foundation;

namespace Kelmora.Tests.Foundation;

public sealed class EasingTests
{
    [Theory]
    [InlineData(0, 0, 0, 0, 0)]
    [InlineData(0.25f, 0.625f, 4.375f, 1.25f, 4.7265625f)]
    [InlineData(0.5f, 2.5f, 7.5f, 5, 7.65625f)]
    [InlineData(0.75f, 5.625f, 9.375f, 8.75f, 9.7265625f)]
    [InlineData(0.999995f, 10, 10, 10, 10)]
    public void Curves_pass_their_points(float lerp, float powerIn, float powerOut, float powerInOut, float bounce)
    {
        // With power 2 at 0.25: in gives 10 × 0.25² = 0.625, out 10 × (1 − 0.75²) = 4.375, in-out
        // 10 × 2 × 0.25² = 1.25. At 0.999995 the square would give 9.9999, which fails at four
        // places, so the end must be reached slightly before 1.
        Assert.Equal(powerIn, Easing.PowerIn(0, 10, 2, lerp), 4);
        Assert.Equal(powerOut, Easing.PowerOut(0, 10, 2, lerp), 4);
        Assert.Equal(powerInOut, Easing.PowerInOut(0, 10, 2, lerp), 4);
        Assert.Equal(bounce, Easing.Bounce(0, 10, lerp), 3);
    }

    [Fact]
    public void Wobbles_start_and_end_where_they_should()
    {
        foreach (var ease in new Easing.IEaseFunction[]
        {
            Easing.BackIn(2), Easing.BackOut(2), Easing.BubbleIn(2), Easing.BubbleOut(2), Easing.PowerInOut(2),
        })
        {
            // Progress outside 0 to 1 is held at the ends, so a late or early call does not
            // overshoot.
            Assert.Equal(0, ease.Evaluate(-1), 2);
            Assert.Equal(1, ease.Evaluate(3), 2);
        }

        // BackIn first swings back below its start, here at 0.3.
        Expect.Less(Easing.BackIn(0, 1, 1, 0.3f), 0);
        Assert.Equal(5, Easing.Bounce2(0, 5, 3, 2, 1));
        Assert.Equal(5 * (1 - 0.07f), Easing.Bounce2(0, 5, 4, 1, 0.375f), 4);
    }

    /// <summary>A share that is applied in each frame follows a target that moves, and ends exactly on it.</summary>
    [Fact]
    public void Shares_land_on_a_moving_target()
    {
        // The world provides the clock that TimedEvent reads, and moves it on in the loop.
        using var world = new TestWorld();
        var eases = new (string, Func<TimedEvent, float>)[]
        {
            ("linear", e => Easing.StatefulLinear(e.TimeSinceEvent, TimedEvent.ClockDelta, 1)),
            ("in", e => Easing.StatefulPowerIn(1).Evaluate(e)),
            ("out", e => Easing.StatefulPowerOut(1).Evaluate(e)),
            ("in and out", e => Easing.StatefulPowerInOut(e.TimeSinceEvent, TimedEvent.ClockDelta, 1)),
            ("back", e => Easing.StatefulBackOut(1).Evaluate(e)),
        };
        foreach (var (name, ease) in eases)
        {
            var begin = TimedEvent.Now;
            float value = 0, target = 0;
            // The first frame has a share of 0. The eleventh comes after ten steps of 0.101, at
            // 1.01 seconds; past the duration of 1 the share is 1, so the value takes over the
            // moved target exactly.
            for (var frame = 0; frame < 11; frame++)
            {
                target = 10 + frame;
                value += (target - value) * ease(begin);
                if (frame == 0)
                    Assert.Equal(0, value);
                world.Step(1, 0.101);
            }

            Assert.True(value == target, $"{name}: {value}");
            // An event that was never set counts as long past, so its ease is complete.
            Assert.Equal(1, ease(default));
        }

        // With power 1 the progress goes from 0.25 to 0.5 in this frame of 0.5 out of 2 seconds.
        // Of the remaining 0.75 that is 0.25, a third.
        Assert.Equal(1 / 3f, Easing.StatefulPowerIn(2, 1).Evaluate(1, 0.5f), 5);
    }

    [Fact]
    public void Movers_stop_on_their_target()
    {
        // The root of the distance shrinks evenly: (√10 − 1)² = 4.6754. A step of 100 would go
        // past the target, and stops on it instead.
        Assert.Equal(4.6754f, Easing.PowerEase(10, 0, 2, 1), 3);
        Assert.Equal(3, Easing.PowerEase(10, 3, 2, 100));
        Assert.Equal(new Vector3(0, 4.6754f, 0), Easing.PowerEase(new Vector3(0, 10, 0), default, 2, 1), (a, b) => (a - b).Length() < 0.001f);

        float velocity = 0;
        Assert.Equal(0, Easing.VelocityEaseTo0(1, 2, ref velocity, 10), 5);
        Assert.Equal(0, velocity, 5);

        // The value starts by moving away from its target. After 200 steps of 0.05 it must rest on
        // 5 with no velocity left, without a tolerance, so a mere approach is not enough.
        float value = -3;
        velocity = -1;
        for (var i = 0; i < 200; i++)
            value = Easing.VelocityEase(value, 5, 4, ref velocity, 0.05f);
        Assert.Equal((5, 0), (value, velocity));
    }

    [Fact]
    public void A_drawn_curve_passes_its_keys_and_stays_level_outside()
    {
        var custom = new EasingCustom { Curve = Curve.Ease(0.2f, 0, 0.8f, 2) };
        Assert.Equal((0, 0, 2), (custom.Evaluate(0), custom.Evaluate(0.2f), custom.Evaluate(5)));
        Assert.Equal(1, custom.Evaluate(0.5f), 5);
        // A straight line between the keys would have reached 2 / 6 at 0.3; the curve starts flat
        // and lies below it.
        Expect.Less(custom.Evaluate(0.3f), 2 / 6f);
        // Without a curve, progress passes through unchanged.
        Assert.Equal(0.25f, new EasingCustom().Evaluate(0.25f), 5);
    }
}
