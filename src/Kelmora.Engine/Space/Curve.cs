namespace Kelmora.Engine;

/// <summary>
/// A value that changes over time, given by key points: the strength of a shake, or how far a bridge has opened.
/// </summary>
public sealed class Curve
{
    private readonly CurveKey[] _keys;

    /// <param name="keys">In ascending order of time.</param>
    public Curve(params CurveKey[] keys) => _keys = keys;

    public static Curve Line(float startTime, float startValue, float endTime, float endValue)
    {
        var slope = (endValue - startValue) / (endTime - startTime);
        return new(new(startTime, startValue, slope), new(endTime, endValue, slope));
    }

    /// <summary>A curve between two points that starts and ends slowly.</summary>
    public static Curve Ease(float startTime, float startValue, float endTime, float endValue) =>
        new(new(startTime, startValue), new(endTime, endValue));

    /// <summary>
    /// The value at a time. Before the first key it is that key's value, after the last key the last one's, and without
    /// keys 0.
    /// </summary>
    public float Evaluate(float time)
    {
        if (_keys.Length == 0)
            return 0;
        if (!(time > _keys[0].Time))
            return _keys[0].Value;
        for (var i = 1; i < _keys.Length; i++)
            if (time < _keys[i].Time)
                return Between(_keys[i - 1], _keys[i], time);
        return _keys[^1].Value;
    }

    private static float Between(in CurveKey a, in CurveKey b, float time)
    {
        var length = b.Time - a.Time;
        var t = (time - a.Time) / length;
        var (t2, t3) = (t * t, t * t * t);
        return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * length * a.SlopeOut
            + (3 * t2 - 2 * t3) * b.Value + (t3 - t2) * length * b.SlopeIn;
    }
}
