using Kelmora.Foundation;

namespace Kelmora.Input;

/// <summary>A blend that keeps the points in sight at which the two views look.</summary>
public sealed class CameraTransition_Focal : CameraTransition
{
    public static readonly CameraTransition_Focal Default = new();

    public Focal Camera1 = Focal.Default;
    public Focal Camera2 = Focal.Default;
    public float Duration = 0.3f;
    public float InPower = 3;
    public float OutPower = 3;

    /// <summary>A point in the space of a view.</summary>
    public readonly record struct Focal(Vector3 Position, float Scale)
    {
        /// <summary>A point straight ahead.</summary>
        public static Focal Default => new(new Vector3(0, 0, 5), 1);
    }

    public float Power
    {
        set => InPower = OutPower = value;
    }

    public override bool Apply(ref CameraData camera1, CameraData camera2, Configuration config) => Blend(
        ref camera1,
        new CameraFocal(camera1, Camera1.Position, Camera1.Scale),
        new CameraFocal(camera2, Camera2.Position, Camera2.Scale),
        config, Duration, InPower, OutPower);

    /// <summary>
    /// Blends two views. Its first half is eased by one power, its second by the other, and they meet at the same
    /// speed.
    /// </summary>
    internal static bool Blend(ref CameraData camera, CameraFocal from, CameraFocal to, Configuration config, float duration, float inPower, float outPower)
    {
        var progress = config.GetProgress(duration);
        var split = inPower / (inPower + outPower);
        var lerp = progress < split
            ? Easing.PowerIn(0, 0.5f, inPower, progress / split)
            : Easing.PowerOut(0.5f, 1, outPower, (progress - split) / (1 - split));
        CameraManager.InterpolateCameras(out camera, from, to, config.Aspect, lerp);
        return progress >= 1;
    }
}
