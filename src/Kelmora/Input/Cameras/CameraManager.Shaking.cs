namespace Kelmora.Input;

public partial class CameraManager
{
    /// <summary>The offset of a single shake at a time, in seconds since it began.</summary>
    public static Vector3 GenerateShake(float time, float intensity, float duration, float inFade, float outFade, Vector3 bump = default)
    {
        if (time < 0 || time > duration)
            return default;
        if (inFade > 0)
            intensity *= Scalar.Clamp01(time / inFade);
        if (outFade > 0)
            intensity *= Scalar.Clamp01((duration - time) / outFade);
        var progress = time / duration;
        return bump * ((1 - progress) * progress * 4)
            + new Vector3(MathF.Sin(80 * time), MathF.Sin(60 * time), MathF.Sin(50 * time)) * intensity;
    }
}
