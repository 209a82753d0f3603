namespace Kelmora.Input;

/// <summary>Shows the new view at once.</summary>
public sealed class CameraTransition_Instant : CameraTransition
{
    public static readonly CameraTransition_Instant Default = new();

    public override bool Apply(ref CameraData camera1, CameraData camera2, Configuration config)
    {
        camera1 = camera2;
        return true;
    }
}
