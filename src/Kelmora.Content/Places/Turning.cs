namespace Kelmora.Content.Places;

/// <summary>Keeps turning slowly: a turret on the look-out, birds that circle, a wheel in the wind.</summary>
public sealed class Turning : Component
{
    public float DegreesPerSecond = 24;

    protected override void OnFrame() =>
        Transform.LocalRotation = Turn.Euler(0, DegreesPerSecond * Clock.FrameTime, 0) * Transform.LocalRotation;
}
