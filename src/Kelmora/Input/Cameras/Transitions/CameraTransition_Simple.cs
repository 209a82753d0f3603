using Kelmora.Foundation;

namespace Kelmora.Input;

/// <summary>A blend that can be eased at its beginning and at its end.</summary>
public sealed class CameraTransition_Simple : CameraTransition
{
    public static readonly CameraTransition_Simple Default = new();
    public static readonly CameraTransition_Simple DefaultIn = new() { EaseOut = false };
    public static readonly CameraTransition_Simple DefaultOut = new() { EaseIn = false };
    public static readonly CameraTransition_Simple DefaultSlow = new() { Duration = 1.5f };
    public static readonly CameraTransition_Simple DefaultVSlow = new() { Duration = 2.5f };

    public float Duration = 0.3f;
    public float Power = 3;
    public bool EaseIn = true;
    public bool EaseOut = true;

    public override bool Apply(ref CameraData camera1, CameraData camera2, Configuration config)
    {
        var lerp = GetInterpolation(config);
        CameraManager.InterpolateCameras(out camera1, camera1, camera2, lerp);
        return lerp >= 1;
    }

    public float GetInterpolation(Configuration config)
    {
        var progress = config.GetProgress(Duration);
        return (EaseIn, EaseOut) switch
        {
            (true, true) => Easing.PowerInOut(0, 1, Power, progress),
            (true, false) => Easing.PowerIn(0, 1, Power, progress),
            (false, true) => Easing.PowerOut(0, 1, Power, progress),
            _ => progress,
        };
    }
}
