namespace Kelmora.Engine;

/// <summary>Functions on single numbers that the framework doesn't have.</summary>
public static class Scalar
{
    public const float ToRadians = MathF.PI / 180f;
    public const float ToDegrees = 180f / MathF.PI;

    public static float Clamp01(float value) => value > 0 ? (value < 1 ? value : 1) : 0;

    /// <summary>The value between a and b at a share t, which is limited to 0 to 1.</summary>
    public static float Lerp(float a, float b, float t) => a + (b - a) * Clamp01(t);

    public static float LerpUnclamped(float a, float b, float t) => a + (b - a) * t;

    /// <summary>
    /// The share of the way from a to b at which a value lies, limited to 0 to 1; 0 when a and b are equal.
    /// </summary>
    public static float InverseLerp(float a, float b, float value) => a == b ? 0 : Clamp01((value - a) / (b - a));

    public static float MoveTowards(float value, float target, float most) =>
        MathF.Abs(target - value) <= most ? target : value + MathF.Sign(target - value) * most;

    /// <summary>True when two numbers differ by no more than rounding errors.</summary>
    public static bool Near(float a, float b) =>
        MathF.Abs(b - a) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), float.Epsilon * 8);

    /// <summary>The remainder of a value divided by a length; never negative.</summary>
    public static float Repeat(float value, float length) =>
        Math.Clamp(value - MathF.Floor(value / length) * length, 0, length);

    public static float SmoothStep(float from, float to, float t)
    {
        t = Clamp01(t);
        t = t * t * (3 - 2 * t);
        return to * t + from * (1 - t);
    }
}
