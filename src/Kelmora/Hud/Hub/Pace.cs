namespace Kelmora.Hud;

/// <summary>For what need not be looked at in every frame: each takes its turn, and nobody sees the difference.</summary>
internal static class Pace
{
    private const uint Frames = 8;

    public static bool IsDue(EngineObject who) => unchecked((uint)Clock.FrameCount + (uint)who.InstanceId) % Frames == 0;
}
