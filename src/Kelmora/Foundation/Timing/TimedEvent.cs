using System.Globalization;

namespace Kelmora.Foundation;

/// <summary>
/// A flag that remembers when it last changed. Its age can drive cool-downs, animations and repeated actions,
/// without any update of its own.
/// </summary>
public struct TimedEvent : ITimedEvent
{
    /// <summary>Added to every stored time, because a time of 0 could not carry the sign.</summary>
    internal const float GutterT = 10;

    /// <summary>An event at or before this time counts as never having happened.</summary>
    private const float MinTime = -9;

    /// <summary>A flag that is set, and has never changed.</summary>
    public static readonly TimedEvent DefaultOn = new() { _eventTime = 0.0001f };

    /// <summary>A flag that is not set, and has never changed.</summary>
    public static readonly TimedEvent DefaultOff = default;

    // The sign holds the flag and the absolute value holds the time, so the whole event is one float.
    private float _eventTime;

    /// <summary>A flag that is set at this time, which may be in the future.</summary>
    public TimedEvent(float time) => _eventTime = time + GutterT;

    public static float Clock => Engine.Clock.Time;
    public static float ClockDelta => Engine.Clock.FrameTime;

    /// <summary>The value that <see cref="Clock"/> had in the previous frame, exactly.</summary>
    internal static float ClockBefore => (float)(Engine.Clock.Now - Engine.Clock.FrameTime);

    public static TimedEvent Now => new(Clock);

    public readonly bool IsSet => _eventTime > 0;
    public readonly float EventTime => MathF.Abs(_eventTime) - GutterT;

    /// <summary>
    /// Seconds since the flag last changed. Negative when that time is in the future;
    /// float.MaxValue when it never changed.
    /// </summary>
    public readonly float TimeSinceEvent => EventTime <= MinTime ? float.MaxValue : AgeAt(Clock, _eventTime);

    private readonly float TimeSinceEventBefore =>
        EventTime <= MinTime ? float.MaxValue : AgeAt(ClockBefore, _eventTime);

    /// <summary>Sets the flag to this value, and stores the current time even when the flag doesn't change.</summary>
    public void Set(bool isSet = true) => SetEventTime(Clock, isSet);

    /// <summary>
    /// Sets the flag to this value. Stores the current time only when the flag changes, and returns whether it did.
    /// </summary>
    public bool SetChecked(bool isSet = true)
    {
        if (IsSet == isSet)
            return false;
        Set(isSet);
        return true;
    }

    /// <summary>Changes the flag without changing the time.</summary>
    public void SetNoNotify(bool isSet = true)
    {
        var stored = MathF.Max(MathF.Abs(_eventTime), MinTime + GutterT);
        _eventTime = isSet ? stored : -stored;
    }

    public void Clear() => SetChecked(false);

    public void SetEventTime(float time) => SetEventTime(time, IsSet);

    public void SetEventTime(float time, bool triggered)
    {
        var stored = MathF.Max(time, MinTime) + GutterT;
        _eventTime = triggered ? stored : -stored;
    }

    /// <summary>Seconds since the flag took this state, or -1 when it has the other state.</summary>
    public readonly float TimeSinceState(bool state) => IsSet == state ? TimeSinceEvent : -1;

    /// <summary>True in the one frame in which the age of the event exceeds <paramref name="time"/>.</summary>
    public readonly bool FramePassesTime(float time) => TimeSinceEvent > time && TimeSinceEventBefore <= time;

    /// <summary>
    /// The number of ticks in this frame, at <paramref name="rate"/> ticks per second. The first tick
    /// comes when the delay ends.
    /// </summary>
    public readonly int GetFrameTicks(float rate, float delay = 0) =>
        GetTicks(TimeSinceEvent - delay, TimeSinceEventBefore - delay, rate);

    /// <summary>The number of ticks in this frame, for an age that the caller measures.</summary>
    public static int GetFrameTicks(float time, float rate, float delay = 0) =>
        GetTicks(time - delay, time - delay - ClockDelta, rate);

    private static int GetTicks(float time, float timeBefore, float rate)
    {
        if (time < 0)
            return 0;
        return (int)MathF.Floor(time * rate) - (timeBefore < 0 ? -1 : (int)MathF.Floor(timeBefore * rate));
    }

    public static implicit operator TimedEvent(bool v)
    {
        TimedEvent result = default;
        result.Set(v);
        return result;
    }

    public static implicit operator bool(TimedEvent t) => t.IsSet;

    /// <summary>
    /// The order of the operations makes the age exactly 0 in the frame of the event, and repeats the previous frame's
    /// age exactly, however the times were rounded. So no tick is lost or counted twice.
    /// </summary>
    internal static float AgeAt(float clock, float eventTime) => clock + GutterT - MathF.Abs(eventTime);

    public override readonly string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"{IsSet}: Elapsed: {TimeSinceEvent}");
}
