/*
 * Evaluate takes seconds, and in the basic curves and in EOut and EInOut it clamps time / Duration
 * to 0 to 1 before it calls EvaluateLerp, which doesn't clamp. EOut and EInOut call the inner
 * EvaluateLerp directly and take their duration from the inner curve. EReverse, EFromTo and EDelay
 * only change the time or the result of the inner Evaluate, and rely on its clamping outside the
 * duration. EStateful compares two moments of the inner curve.
 */
namespace Kelmora.Foundation;

/// <summary>Easing functions as small structs, which can be combined without allocating memory.</summary>
public static partial class Easing
{
    public interface IEaseFunction
    {
        /// <summary>The duration in seconds.</summary>
        float Duration { get; }

        float Evaluate(float time);
        float EvaluateLerp(float lerp);
    }

    public readonly record struct EPower(float Power, float Duration) : IEaseFunction
    {
        public float Evaluate(float time) => EvaluateLerp(Scalar.Clamp01(time / Duration));
        public float EvaluateLerp(float lerp) => Pow(lerp, Power);
    }

    public readonly record struct EBack(float Amplitude, float Duration) : IEaseFunction
    {
        public float Evaluate(float time) => EvaluateLerp(Scalar.Clamp01(time / Duration));
        /// <summary>
        /// Negative at first when the amplitude is large enough, so results aren't limited to 0 to
        /// 1.
        /// </summary>
        public float EvaluateLerp(float lerp) => BackIn(0, 1, Amplitude, lerp);
    }

    public readonly record struct EBubble(float Count, float Amplitude, float Duration) : IEaseFunction
    {
        public float Evaluate(float time) => EvaluateLerp(Scalar.Clamp01(time / Duration));
        public float EvaluateLerp(float lerp) => BubbleEase2(0, 1, Amplitude, Count, lerp);
    }

    /// <summary>
    /// Runs another easing function backwards and upside down, so that an ease-in becomes an ease-out.
    /// </summary>
    public readonly record struct EOut<T>(T Function) : IEaseFunction where T : IEaseFunction
    {
        public float Duration => Function.Duration;
        public float Evaluate(float time) => EvaluateLerp(Scalar.Clamp01(time / Duration));
        public float EvaluateLerp(float lerp) => 1 - Function.EvaluateLerp(1 - lerp);
    }

    public readonly record struct EInOut<T>(T Function) : IEaseFunction where T : IEaseFunction
    {
        public float Duration => Function.Duration;
        public float Evaluate(float time) => EvaluateLerp(Scalar.Clamp01(time / Duration));

        /// <summary>
        /// Each half plays the inner curve at double speed and half height, the second one
        /// mirrored. With power 2, 0.25 gives 0.125 and 0.75 gives 0.875; the halves meet at 0.5 if
        /// the inner curve ends at 1.
        /// </summary>
        public float EvaluateLerp(float lerp) => lerp < 0.5f
            ? 0.5f * Function.EvaluateLerp(2 * lerp)
            : 1 - 0.5f * Function.EvaluateLerp(2 * (1 - lerp));
    }

    /// <summary>Runs another easing function from its end to its start.</summary>
    public readonly record struct EReverse<T>(T Function) where T : IEaseFunction
    {
        public float Duration => Function.Duration;
        public float Evaluate(float time) => Function.Evaluate(Duration - time);
    }

    public readonly record struct EFromTo<T>(T Function, float From, float To) where T : IEaseFunction
    {
        public float Evaluate(float time) => From + (To - From) * Function.Evaluate(time);
    }

    public readonly record struct EDelay<T>(T Function, float Delay) where T : IEaseFunction
    {
        /// <summary>
        /// Before the delay is over the inner time is negative, which the clamping curves treat as
        /// their start.
        /// </summary>
        public float Evaluate(float time) => Function.Evaluate(time - Delay);
    }

    /// <summary>
    /// Gives the share of the remaining way that a value has to cover in this frame, instead of its position.
    /// </summary>
    public readonly record struct EStateful<T>(T Function) where T : IEaseFunction
    {
        public float Duration => Function.Duration;

        /// <summary>
        /// Assumes one call per frame, because the step it covers is the clock's latest delta.
        /// </summary>
        public float Evaluate(float time) => Evaluate(time, TimedEvent.ClockDelta);
        public float Evaluate(float time, float dt) => EvaluateT0T1(time - dt, time);

        /// <summary>
        /// The plain position on the curve; EvaluateL0 gives the position one step earlier.
        /// </summary>
        public float EvaluateL(float time) => Function.Evaluate(time);
        public float EvaluateL0(float time) => EvaluateL0(time, TimedEvent.ClockDelta);
        public float EvaluateL0(float time, float dt) => Function.Evaluate(time - dt);

        /// <summary>
        /// Returning 1 from the end on makes the value land on its target, however long the last
        /// frame was. With power 2 and duration 1, going from 0.5 to 0.6 gives (0.36 - 0.25) / (1 -
        /// 0.25), about 0.147.
        /// </summary>
        public float EvaluateT0T1(float t0, float t1) =>
            t1 <= 0 ? 0 : t1 >= Duration ? 1 : MakeStateful(Function.Evaluate(t0), Function.Evaluate(t1));
    }
}
