using Kelmora.Foundation;

namespace Kelmora.Input;

// After a flick the view keeps moving, and slows down to a stop.
public partial class CameraGame
{
    private const float StampOffset = 1;
    private const float Responsiveness = 30;
    private const float ShortestCoast = 0.1f;
    private const float LongerCoast = 0.5f;
    private const float FastFlick = 100;

    /// <summary>The speed of the view over the ground, in world units per second.</summary>
    [NotAuthored] public Vector2 Momentum;

    // The time of the last change plus 1. It is positive while a drag changes the momentum, and negative afterwards.
    private float _momentumTime;
    private int _momentumFrame = -1;
    private float _speedMod;

    public bool HasMomentum => _momentumTime > 0;
    public float TimeSinceMomentum => Clock.Time - (MathF.Abs(_momentumTime) - StampOffset);

    /// <summary>
    /// With true, the view can coast from the next frame on. With false, it can't until the next call with true.
    /// </summary>
    public void SetDisableMomentum(bool enable) => _momentumFrame = enable ? Clock.FrameCount : int.MaxValue;

    /// <summary>Updates the momentum during a drag, which moves the ground at this speed.</summary>
    public void UpdateCameraMomentum(Vector2 velocity)
    {
        if (velocity == default)
            return;
        Momentum += (velocity - Momentum) * Scalar.Clamp01(Clock.FrameTime * Responsiveness);
        _momentumFrame = Math.Max(Clock.FrameCount, _momentumFrame);
        if (_momentumTime <= 0)
            _momentumTime = Clock.Time + StampOffset;
    }

    private void Coast()
    {
        if (_momentumFrame >= Clock.FrameCount)
            return;
        if (_momentumTime > 0)
        {
            _momentumTime = -(Clock.Time + StampOffset);
            _speedMod = 1;
        }
        else
        {
            var duration = Scalar.Clamp01(Momentum.Length() / FastFlick) * LongerCoast + ShortestCoast;
            _speedMod *= 1 - Scalar.Clamp01(Easing.StatefulPowerOut(TimeSinceMomentum, Clock.FrameTime, duration));
        }
        var step = _speedMod * Clock.FrameTime;
        if (step != 0)
            MoveCameraImpulse(Momentum * step);
    }
}
