namespace Kelmora.Engine.Sound;

/// <summary>Levels as people read them, gains as the mixer multiplies them.</summary>
public static class Decibels
{
    /// <summary>From here down a level counts as silence.</summary>
    public const float Silence = -80;

    public static float ToGain(float decibels) => decibels > Silence ? MathF.Pow(10, decibels / 20) : 0;

    public static float FromGain(float gain) => gain > 0 ? MathF.Max(20 * MathF.Log10(gain), Silence) : Silence;
}
