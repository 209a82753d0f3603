namespace Kelmora;

/// <summary>
/// One step of the world: which stretch of the game clock it covers. Times count from the epoch of
/// <see cref="Play"/>. A step may last milliseconds or months, so every function here answers at once.
/// </summary>
public struct WorldTime
{
    /// <summary>The engine's frame number at the step, plus 1.</summary>
    public uint Tick;

    /// <summary>A catch-up step for time in which nobody watched.</summary>
    public bool IsBackground;

    public TimeSpan Time0;
    public TimeSpan Time1;

    public readonly TimeSpan Delta => Time1 - Time0;
    public readonly TimeSpan CurrentTime => Time1;
    public readonly float DeltaTime => (float)(Delta.Ticks / (double)TimeSpan.TicksPerSecond);

    public static implicit operator TimeSpan(in WorldTime time) => time.Time1;

    /// <summary>The clock in whole milliseconds, wrapping every 49.7 days: the form of stored event times.</summary>
    public readonly uint GetAsInt() => ToInt(Time1);

    public static uint ToInt(TimeSpan time) => unchecked((uint)(time.Ticks / TimeSpan.TicksPerMillisecond));

    /// <summary>Seconds since a stored event time; one in the future reads as very long ago.</summary>
    public readonly float GetTimeSince(uint eventTimeMS) => TimeSince(Time1, eventTimeMS);

    public static float TimeSince(TimeSpan current, uint eventTimeMS) => unchecked(ToInt(current) - eventTimeMS) / 1000f;

    /// <summary>The position within a repeating interval, in seconds. Starts over every 429.5 s.</summary>
    public readonly float GetRepeat(float interval, float phase)
    {
        var length = ToTicks(interval);
        if (length == 0)
            return 0;
        var position = unchecked((uint)Time1.Ticks - (uint)ToTicks(phase));
        return position % length / (float)TimeSpan.TicksPerSecond;
    }

    /// <summary>How many boundaries of an interval the step crossed.</summary>
    public readonly int GetTicks(float interval, float phase)
    {
        var length = ToTicks(interval);
        if (length == 0)
            return 0;
        var offset = ToTicks(phase);
        var ticks = (Time1.Ticks - offset) / length - (Time0.Ticks - offset) / length;
        return (int)Math.Clamp(ticks, int.MinValue, int.MaxValue);
    }

    /// <summary>The same end, with at most so many seconds before it.</summary>
    public readonly WorldTime LimitDelta(float seconds) => Delta.TotalSeconds > seconds ? WithDelta(seconds) : this;

    /// <summary>What the horde lives through of it: of a pause, no more than whoever fights it.</summary>
    public readonly WorldTime Watched => LimitDelta(MathF.Max(Clock.FrameTime, Clock.LongestStep));

    /// <summary>The same end, with so many seconds before it, in whole milliseconds.</summary>
    public readonly WorldTime WithDelta(float seconds) => this with
    {
        Time0 = Time1 - TimeSpan.FromMilliseconds((long)Math.Round(seconds * 1000d, MidpointRounding.AwayFromZero)),
    };

    private static long ToTicks(float seconds) => (long)(seconds * TimeSpan.TicksPerSecond);
}
