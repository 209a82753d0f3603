namespace Kelmora.Foundation;

/// <summary>Easing curves between two values. The position on the curve (lerp) runs from 0 to 1.</summary>
public static partial class Easing
{
    // Positions up to Start give exactly the first value, and positions from End on exactly the last one.
    private const float Start = float.Epsilon;
    private const float End = 0.99999f;

    public static float PowerIn(float from, float to, float power, float lerp) =>
        lerp <= Start ? from : lerp >= End ? to : from + (to - from) * Pow(lerp, power);

    public static float PowerOut(float from, float to, float power, float lerp) =>
        lerp <= Start ? from : lerp >= End ? to : from + (to - from) * (1 - Pow(1 - lerp, power));

    public static float PowerInOut(float from, float to, float power, float lerp)
    {
        if (lerp <= Start)
            return from;
        if (lerp >= End)
            return to;
        var s = lerp < 0.5f ? 0.5f * Pow(2 * lerp, power) : 1 - 0.5f * Pow(2 * (1 - lerp), power);
        return from + (to - from) * Scalar.Clamp01(s);
    }

    /// <summary>Moves backwards a little before it moves to the end value.</summary>
    public static float BackIn(float from, float to, float amplitude, float lerp) =>
        from + (to - from) * (lerp * lerp * lerp - amplitude * lerp * MathF.Sin(MathF.PI * lerp));

    /// <summary>
    /// Reaches the end value within the fraction <paramref name="midN"/> of the first pulse, then swings
    /// around it, less and less.
    /// </summary>
    public static float BubbleEase2(float from, float to, float amplitude, float pulses, float lerp, float midN = 0.6f)
    {
        var lead = midN / pulses;
        var peak = to + (from - to) * Scalar.Clamp01(amplitude);
        var q = lead == 0 ? 0 : Scalar.Clamp01(lerp / lead);
        var h = PowerIn(from, peak, 2, q);
        return to + MathF.Cos(MathF.Tau * pulses * lerp) * MathF.Pow(2, -10 * lerp) * (h - to);
    }

    public static float BubbleEase(float from, float to, float amplitude, float pulses, float lerp) =>
        to + (from - to) * MathF.Pow(amplitude * 0.5f, 10 * lerp) * MathF.Cos(MathF.Tau * pulses * lerp);

    private static float Pow(float value, float power) => (float)Math.Pow(value, power);
}
