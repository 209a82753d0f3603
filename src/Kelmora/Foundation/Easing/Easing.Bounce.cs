namespace Kelmora.Foundation;

public static partial class Easing
{
    /// <summary>Which bounce of a series a moment belongs to, and how far that bounce has come (0 to 1).</summary>
    public readonly record struct BounceData(int BounceId, float BounceL, float BounceY);

    /// <summary>Eases to the end value, then bounces off it three times, less each time.</summary>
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
    /// Eases to the end value (unless <paramref name="doIn"/> is false), then bounces back from it
    /// repeatedly, by the fraction <paramref name="intensity"/> of the way. <paramref name="power"/> sets how
    /// the bounces are spaced in time.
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

    /// <param name="o">The fraction of the first bounce that is skipped.</param>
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

    /// <summary>The moment at which a bounce starts, as a fraction of the whole series.</summary>
    public static float GetBounceTime(int bid, int count, float power) => Pow((float)bid / count, 1 / power);
}
