/*
 * Turns its object about the vertical axis by degrees per second times the frame's time, so the
 * speed doesn't depend on the frame rate.
 */
namespace Kelmora.Content.Places;

/// <summary>Keeps turning slowly, on the look-out.</summary>
public sealed class Sentry : Component
{
    public float DegreesPerSecond = 24;

    protected override void OnFrame() =>
        Transform.LocalRotation = Turn.Euler(0, DegreesPerSecond * Clock.FrameTime, 0) * Transform.LocalRotation;
}
