namespace Kelmora.Engine;

/// <summary>A point of a <see cref="Curve"/>, with the slopes of the curve just before and after it.</summary>
public readonly record struct CurveKey(float Time, float Value, float SlopeIn, float SlopeOut)
{
    public CurveKey(float time, float value, float slope = 0) : this(time, value, slope, slope) { }
}
