namespace Kelmora.Hud;

/// <summary>For what need not be looked at in every frame: each takes its turn, several times a second, and nobody sees the difference.</summary>
internal static class Pace
{
    private const int MostFrames = 8;
    private const float Interval = 0.13f;

    public static bool IsDue(EngineObject who)
    {
        var frames = Math.Clamp((int)(Interval / MathF.Max(Clock.UnscaledFrameTime, 0.001f)), 1, MostFrames);
        return unchecked((uint)Clock.FrameCount + (uint)who.InstanceId) % (uint)frames == 0;
    }
}
