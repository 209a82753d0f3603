namespace Kelmora.Hud;

/// <summary>Spreads work over frames: each object is updated several times a second, in a frame of its own.</summary>
internal static class Pace
{
    private const int MostFrames = 8;
    private const float Interval = 0.13f;

    public static bool IsDue(EngineObject item)
    {
        var frames = Math.Clamp((int)(Interval / MathF.Max(Clock.UnscaledFrameTime, 0.001f)), 1, MostFrames);
        return unchecked((uint)Clock.FrameCount + (uint)item.InstanceId) % (uint)frames == 0;
    }
}
