namespace Kelmora.Input;

public partial class CameraManager
{
    /// <summary>Interpolates between two views, and with a lerp outside 0 to 1 also beyond them.</summary>
    public static void InterpolateCameras(out CameraData outCamera, CameraData cam1, CameraData cam2, float lerp)
    {
        outCamera = lerp < 0.5f ? cam1 : cam2;
        outCamera.Position = cam1.Position + (cam2.Position - cam1.Position) * lerp;
        outCamera.Rotation = Quaternion.Lerp(cam1.Rotation, cam2.Rotation, lerp);
        outCamera.Scale = cam1.Scale + (cam2.Scale - cam1.Scale) * lerp;
        outCamera.FOV = CameraData.Reciprocal(cam1.FOV, cam2.FOV, lerp);
        outCamera.OrthoSize = Scalar.LerpUnclamped(cam1.OrthoSize, cam2.OrthoSize, lerp);
        outCamera.Near = Scalar.LerpUnclamped(cam1.Near, cam2.Near, lerp);
        outCamera.Far = Scalar.LerpUnclamped(cam1.Far, cam2.Far, lerp);
        outCamera.BGColor = cam1.BGColor + (cam2.BGColor - cam1.BGColor) * lerp;
        outCamera.ShadowDistance = Scalar.Lerp(cam1.ShadowDistance, cam2.ShadowDistance, lerp);
    }

    /// <summary>
    /// Interpolates between two views, and keeps a point in sight that moves from the first focus to the second.
    /// </summary>
    public static void InterpolateCameras(out CameraData outCamera, CameraFocal camera1, CameraFocal camera2, float aspect, float lerp)
    {
        InterpolateCameras(out outCamera, camera1.Camera, camera2.Camera, lerp);
        var look1 = Turn.Look(camera1.Focus);
        var look2 = Turn.Look(camera2.Focus);
        var point = Vector3.Lerp(camera1.Camera.LocalToWorld(camera1.Focus), camera2.Camera.LocalToWorld(camera2.Focus), Scalar.Clamp01(lerp));
        var look = Turn.Look(outCamera.WorldToLocal(point));
        outCamera.Rotation = outCamera.Rotation * Quaternion.Inverse(Quaternion.Slerp(look1, look2, lerp)) * look;
    }
}
