namespace Kelmora.Engine.Sound;

/// <summary>Converts between decibels and the factors by which the mixer multiplies samples.</summary>
public static class Decibels
{
    /// <summary>The level at and below which a sound counts as silent.</summary>
    public const float Silence = -80;

    public static float ToGain(float decibels) => decibels > Silence ? MathF.Pow(10, decibels / 20) : 0;

    public static float FromGain(float gain) => gain > 0 ? MathF.Max(20 * MathF.Log10(gain), Silence) : Silence;
}
