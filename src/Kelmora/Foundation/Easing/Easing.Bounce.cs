namespace Kelmora.Foundation;

public static partial class Easing
{
    /// <summary>Where in a row of bounces a moment lies.</summary>
    public readonly record struct BounceData(int BounceId, float BounceL, float BounceY);

    /// <summary>Falls onto the end and bounces three times, ever lower.</summary>
    public static float Bounce(float from, float to, float t)
    {
        const float steepness = 7.5625f;
        const float length = 2.75f;
        var (middle, height) = t switch
        {
            < 1 / length => (0, 0),
            < 2 / length => (1.5f / length, 0.75f),
            < 2.5f / length => (2.25f / length, 0.9375f),
            _ => (2.625f / length, 0.984375f),
        };
        return from + (to - from) * (steepness * (t - middle) * (t - middle) + height);
    }

    /// <summary>
    /// Falls onto the end (unless told not to), then bounces <paramref name="intensity"/> of the way back each
    /// time; the power spaces the bounces.
    /// </summary>
    public static float Bounce2(
        float from, float to, int count, float power, float t, float intensity = 0.07f, bool doIn = true)
    {
        var bounce = GetBounceData(count, power, t);
        if (bounce.BounceId > count)
            return to;
        if (bounce.BounceId == 0 && doIn)
            return PowerIn(from, to, 2, bounce.BounceL);
        var sin = MathF.Sin(MathF.PI * bounce.BounceL);
        return from + (to - from) * (1 - intensity * sin * sin);
    }

    /// <param name="o">How far into the first bounce the row starts.</param>
    public static BounceData GetBounceData(int count, float power, float t, float o = 0)
    {
        if (o > 0)
        {
            var skipped = GetBounceTime(1, count, power) * o;
            t = skipped + (1 - skipped) * Scalar.Clamp01(t);
        }

        var floor = MathF.Floor(Pow(t, power) * count);
        var id = float.IsInfinity(floor) ? int.MinValue : (int)floor;
        if (id >= count)
            return new(id, 0, 0);

        var start = GetBounceTime(id, count, power);
        var end = GetBounceTime(id + 1, count, power);
        var l = (t - start) / (end - start);
        return start != end && l >= 0 ? new(id, MathF.Min(l, 1), 0) : new(id, 0, 0);
    }

    /// <summary>When a bounce starts.</summary>
    public static float GetBounceTime(int bid, int count, float power) => Pow((float)bid / count, 1 / power);
}
