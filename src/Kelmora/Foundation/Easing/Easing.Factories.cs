/*
 * Builds the curve structs with the duration first and the shape last, so that the shape can be
 * left out; the constructors take them the other way round. Out and InOut curves wrap the In
 * struct, and stateful ones wrap that result once more. The extension methods wrap a curve that
 * already exists. What MakeStateful, MakeReverse, WithFromTo and WithDelay return doesn't
 * implement IEaseFunction, so each of them can only come last in a chain.
 */
namespace Kelmora.Foundation;

public static partial class Easing
{
    public static EPower PowerIn(float duration, float power = 2) => new(power, duration);
    public static EOut<EPower> PowerOut(float duration, float power = 2) => new(PowerIn(duration, power));
    public static EInOut<EPower> PowerInOut(float duration, float power = 2) => new(PowerIn(duration, power));

    public static EStateful<EPower> StatefulPowerIn(float duration, float power = 2) =>
        new(PowerIn(duration, power));

    public static EStateful<EOut<EPower>> StatefulPowerOut(float duration, float power = 2) =>
        new(PowerOut(duration, power));

    public static EStateful<EInOut<EPower>> StatefulPowerInOut(float duration, float power = 2) =>
        new(PowerInOut(duration, power));

    public static EBack BackIn(float duration, float amplitude = 1) => new(amplitude, duration);
    /// <summary>
    /// Overshoots where BackIn dips: halfway, with amplitude 1, BackIn is at 0.125 - 0.5 = -0.375,
    /// so this is at 1.375.
    /// </summary>
    public static EOut<EBack> BackOut(float duration, float amplitude = 1) => new(BackIn(duration, amplitude));

    public static EStateful<EBack> StatefulBackIn(float duration, float amplitude = 1) =>
        new(BackIn(duration, amplitude));

    public static EStateful<EOut<EBack>> StatefulBackOut(float duration, float amplitude = 1) =>
        new(BackOut(duration, amplitude));

    /// <summary>
    /// Swings around 1 from early on. With the defaults the last swing leaves it at 1 - 1/1024, not
    /// exactly 1.
    /// </summary>
    public static EBubble BubbleIn(float duration, float amplitude = 1, float count = 3) =>
        new(count, amplitude, duration);

    /// <summary>
    /// Swings around 0 with growing strength before it arrives at 1, because the bubble runs
    /// backwards.
    /// </summary>
    public static EOut<EBubble> BubbleOut(float duration, float amplitude = 1, float count = 3) =>
        new(BubbleIn(duration, amplitude, count));

    public static EStateful<EOut<EBubble>> StatefulBubbleOut(float duration, float amplitude = 1, float count = 3) =>
        new(BubbleOut(duration, amplitude, count));

    public static EStateful<Fn> MakeStateful<Fn>(this Fn fn) where Fn : IEaseFunction => new(fn);
    public static EReverse<Fn> MakeReverse<Fn>(this Fn fn) where Fn : IEaseFunction => new(fn);

    public static EFromTo<Fn> WithFromTo<Fn>(this Fn fn, float from = 0, float to = 1) where Fn : IEaseFunction =>
        new(fn, from, to);

    public static EDelay<Fn> WithDelay<Fn>(this Fn fn, float delay) where Fn : IEaseFunction => new(fn, delay);

    /// <summary>
    /// The share of the remaining way to cover in this frame, for an ease that started when the event last changed.
    /// </summary>
    public static float Evaluate<Fn, Timed>(this EStateful<Fn> fn, Timed tevent, float delay = 0)
        where Fn : IEaseFunction
        where Timed : ITimedEvent =>
        fn.Evaluate(tevent.TimeSinceEvent - delay, TimedEvent.ClockDelta);
}
