namespace Kelmora;

/// <summary>
/// The period of time that a step of the world covers. Times are counted from the epoch of <see cref="Play"/>. A step
/// can last milliseconds or months, so no method here loops over its length.
/// </summary>
public struct WorldTime
{
    /// <summary>The number of the frame in which the step was made, plus 1.</summary>
    public uint Tick;

    /// <summary>True for a step that simulates time in which the player was away.</summary>
    public bool IsBackground;

    public TimeSpan Time0;
    public TimeSpan Time1;

    public readonly TimeSpan Delta => Time1 - Time0;
    public readonly TimeSpan CurrentTime => Time1;
    public readonly float DeltaTime => (float)(Delta.Ticks / (double)TimeSpan.TicksPerSecond);

    public static implicit operator TimeSpan(in WorldTime time) => time.Time1;

    /// <summary>
    /// The end of the step in whole milliseconds, in which event times are stored. It restarts at 0 every 49.7 days.
    /// </summary>
    public readonly uint GetAsInt() => ToInt(Time1);

    public static uint ToInt(TimeSpan time) => unchecked((uint)(time.Ticks / TimeSpan.TicksPerMillisecond));

    /// <summary>Seconds since a stored event time. A time in the future gives a very large number.</summary>
    public readonly float GetTimeSince(uint eventTimeMS) => TimeSince(Time1, eventTimeMS);

    public static float TimeSince(TimeSpan current, uint eventTimeMS) => unchecked(ToInt(current) - eventTimeMS) / 1000f;

    /// <summary>
    /// The position within a repeating interval, in seconds. It also starts over every 429.5 seconds.
    /// </summary>
    public readonly float GetRepeat(float interval, float phase)
    {
        var length = ToTicks(interval);
        if (length == 0)
            return 0;
        var position = unchecked((uint)Time1.Ticks - (uint)ToTicks(phase));
        return position % length / (float)TimeSpan.TicksPerSecond;
    }

    /// <summary>The number of boundaries of a repeating interval that the step crossed.</summary>
    public readonly int GetTicks(float interval, float phase)
    {
        var length = ToTicks(interval);
        if (length == 0)
            return 0;
        var offset = ToTicks(phase);
        var ticks = (Time1.Ticks - offset) / length - (Time0.Ticks - offset) / length;
        return (int)Math.Clamp(ticks, int.MinValue, int.MaxValue);
    }

    /// <summary>The same step, shortened at its start to at most this many seconds.</summary>
    public readonly WorldTime LimitDelta(float seconds) => Delta.TotalSeconds > seconds ? WithDelta(seconds) : this;

    /// <summary>
    /// The part of the step that the horde lives through. After a pause, it is no longer than for the squad.
    /// </summary>
    public readonly WorldTime Watched => LimitDelta(MathF.Max(Clock.FrameTime, Clock.LongestStep));

    /// <summary>A step with the same end, and a length of this many seconds, in whole milliseconds.</summary>
    public readonly WorldTime WithDelta(float seconds) => this with
    {
        Time0 = Time1 - TimeSpan.FromMilliseconds((long)Math.Round(seconds * 1000d, MidpointRounding.AwayFromZero)),
    };

    private static long ToTicks(float seconds) => (long)(seconds * TimeSpan.TicksPerSecond);
}
