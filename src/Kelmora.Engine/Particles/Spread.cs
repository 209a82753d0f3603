namespace Kelmora.Engine.Particles;

/// <summary>
/// A range of values from which each particle gets one at random. A curve can change the range over time.
/// </summary>
public readonly struct Spread(float low, float high, Curve? over = null)
{
    public float Low => low;
    public float High => high;

    /// <param name="time">The time at which the curve is read, if there is one.</param>
    /// <param name="blend">0 for the lowest value, 1 for the highest.</param>
    public float Evaluate(float time, float blend) => float.Lerp(low, high, blend) * (over?.Evaluate(time) ?? 1);

    public static implicit operator Spread(float value) => new(value, value);
    public static implicit operator Spread((float Low, float High) range) => new(range.Low, range.High);
}
