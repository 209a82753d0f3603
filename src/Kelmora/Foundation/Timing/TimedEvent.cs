using System.Globalization;

namespace Kelmora.Foundation;

/// <summary>
/// A flag that remembers when it last changed. Owners keep one as a field and ask for its age to drive
/// cool-downs, animations and beats; nothing is registered and nothing runs in between.
/// </summary>
public struct TimedEvent : ITimedEvent
{
    /// <summary>Added to every stored time, so that a change at time 0 still has a sign.</summary>
    internal const float GutterT = 10;

    /// <summary>An event at or before this time never happened.</summary>
    private const float MinTime = -9;

    /// <summary>Set, and never changed.</summary>
    public static readonly TimedEvent DefaultOn = new() { _eventTime = 0.0001f };

    /// <summary>Cleared, and never changed.</summary>
    public static readonly TimedEvent DefaultOff = default;

    // The sign is the flag, the rest the time: the whole event is one float.
    private float _eventTime;

    /// <summary>Set at this time, which may lie ahead.</summary>
    public TimedEvent(float time) => _eventTime = time + GutterT;

    public static float Clock => Engine.Clock.Time;
    public static float ClockDelta => Engine.Clock.FrameTime;

    /// <summary>What <see cref="Clock"/> was in the previous frame, to the last bit.</summary>
    internal static float ClockBefore => (float)(Engine.Clock.Now - Engine.Clock.FrameTime);

    public static TimedEvent Now => new(Clock);

    public readonly bool IsSet => _eventTime > 0;
    public readonly float EventTime => MathF.Abs(_eventTime) - GutterT;

    /// <summary>Negative while a time set ahead has not come; the largest float when nothing ever happened.</summary>
    public readonly float TimeSinceEvent => EventTime <= MinTime ? float.MaxValue : AgeAt(Clock, _eventTime);

    private readonly float TimeSinceEventBefore =>
        EventTime <= MinTime ? float.MaxValue : AgeAt(ClockBefore, _eventTime);

    /// <summary>Stamps the time even when the flag is so already.</summary>
    public void Set(bool isSet = true) => SetEventTime(Clock, isSet);

    /// <summary>Stamps the time only when this is a change, and returns whether it was one.</summary>
    public bool SetChecked(bool isSet = true)
    {
        if (IsSet == isSet)
            return false;
        Set(isSet);
        return true;
    }

    /// <summary>Changes the flag and keeps the time.</summary>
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

    /// <summary>The age of this state, or -1 in the other one.</summary>
    public readonly float TimeSinceState(bool state) => IsSet == state ? TimeSinceEvent : -1;

    /// <summary>True in the one frame in which the event becomes older than <paramref name="time"/>.</summary>
    public readonly bool FramePassesTime(float time) => TimeSinceEvent > time && TimeSinceEventBefore <= time;

    /// <summary>The beats of this frame, at <paramref name="rate"/> a second; the first comes at the delay itself.</summary>
    public readonly int GetFrameTicks(float rate, float delay = 0) =>
        GetTicks(TimeSinceEvent - delay, TimeSinceEventBefore - delay, rate);

    /// <summary>The same for an age that the caller measures.</summary>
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
    /// In this order the age is exactly 0 in the frame of the event, and the age of the previous frame exactly
    /// what it was then, however the stored time was rounded: no beat is lost or told twice.
    /// </summary>
    internal static float AgeAt(float clock, float eventTime) => clock + GutterT - MathF.Abs(eventTime);

    public override readonly string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"{IsSet}: Elapsed: {TimeSinceEvent}");
}
