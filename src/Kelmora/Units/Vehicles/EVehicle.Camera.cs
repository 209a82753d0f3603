using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Input;

namespace Kelmora.Units;

// While a vehicle is driven, the view looks ahead of it.
public sealed partial class EVehicle
{
    /// <summary>The part of the way to its goal that the view covers in a sixtieth of a second.</summary>
    private const float CameraShare = 0.4f;

    private const float CameraEaseTime = 0.3f;
    private const float FramesPerSecond = 60;

    Transform? CameraGame.ICameraBehaviour.Target => Transform;

    bool CameraGame.ICameraBehaviour.UsesKeys => Task is TaskTwinStick;

    bool CameraGame.ICameraBehaviour.GetShouldCancel(CameraGame camera) => false;

    void CameraGame.ICameraBehaviour.Warp() { }

    void CameraGame.ICameraBehaviour.OnUpdate(CameraGame camera, float intensity)
    {
        var ahead = _velocityInput ? Transform.Forward * (_velocity / (1 + 0.1f * MathF.Abs(_velocity))) : default;
        var way = camera.GetDeltaToCentre(Position + ahead).XZ();
        var weight = Easing.StatefulPowerInOut(CameraEaseTime).Evaluate(_velocityInput.TimeSinceEvent, Clock.FrameTime);
        var share = Scalar.Clamp01(weight * intensity * CameraShare);
        camera.MoveCameraImpulse(way * (1 - MathF.Pow(1 - share, Clock.FrameTime * FramesPerSecond)));
    }
}
