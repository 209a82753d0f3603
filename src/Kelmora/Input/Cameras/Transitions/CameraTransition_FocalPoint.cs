namespace Kelmora.Input;

/// <summary>A blend that keeps a point of the world in sight.</summary>
public sealed class CameraTransition_FocalPoint : CameraTransition
{
    public Vector3 FocalPoint;
    public float Duration = 0.3f;
    public float InPower = 3;
    public float OutPower = 3;

    public override bool Apply(ref CameraData camera1, CameraData camera2, Configuration config) => CameraTransition_Focal.Blend(
        ref camera1,
        new CameraFocal(camera1, camera1.WorldToLocal(FocalPoint), 1),
        new CameraFocal(camera2, camera2.WorldToLocal(FocalPoint), 1),
        config, Duration, InPower, OutPower);
}
