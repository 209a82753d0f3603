namespace Kelmora.Engine.Particles;

/// <summary>A value that differs from particle to particle, and may change over time.</summary>
public readonly struct Spread(float low, float high, Curve? over = null)
{
    public float Low => low;
    public float High => high;

    /// <param name="time">Where on the curve, when there is one.</param>
    /// <param name="blend">0 gives the low end, 1 the high one.</param>
    public float Evaluate(float time, float blend) => float.Lerp(low, high, blend) * (over?.Evaluate(time) ?? 1);

    public static implicit operator Spread(float value) => new(value, value);
    public static implicit operator Spread((float Low, float High) range) => new(range.Low, range.High);
}
