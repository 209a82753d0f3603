using Kelmora.Foundation;

namespace Kelmora.Input;

// A flick goes on after the finger has left, and eases to a stop.
public partial class CameraGame
{
    private const float StampOffset = 1;
    private const float Responsiveness = 30;
    private const float ShortestCoast = 0.1f;
    private const float LongerCoast = 0.5f;
    private const float FastFlick = 100;

    /// <summary>Over the ground, in world units a second.</summary>
    [NotAuthored] public Vector2 Momentum;

    // The time of the last change plus 1, positive while a drag feeds the momentum.
    private float _momentumTime;
    private int _momentumFrame = -1;
    private float _speedMod;

    public bool HasMomentum => _momentumTime > 0;
    public float TimeSinceMomentum => Clock.Time - (MathF.Abs(_momentumTime) - StampOffset);

    /// <summary>On, it may coast again from the next frame on; off, it waits until it is on again.</summary>
    public void SetDisableMomentum(bool enable) => _momentumFrame = enable ? Clock.FrameCount : int.MaxValue;

    /// <summary>A drag moves the ground at this speed now.</summary>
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
