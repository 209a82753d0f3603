using System.Globalization;

namespace Kelmora.Foundation;

/// <summary>
/// A value that remembers when it was last set. Comparisons use only the value; objects are compared by identity.
/// </summary>
public struct TimedEvent<T> : ITimedEvent
{
    private float _eventTime;

    public TimedEvent(T value) => Set(value);

    public T? Value { get; private set; }

    public readonly bool IsSet => _eventTime > 0;
    public readonly float EventTime => MathF.Abs(_eventTime) - TimedEvent.GutterT;
    public readonly float TimeSinceEvent => TimedEvent.AgeAt(TimedEvent.Clock, _eventTime);

    private readonly float TimeSinceEventBefore => TimedEvent.AgeAt(TimedEvent.ClockBefore, _eventTime);

    public void Set(T? value, bool isSet = true)
    {
        Value = value;
        SetEventTime(TimedEvent.Clock, isSet);
    }

    /// <summary>Changes the value without changing the time.</summary>
    public void SetNoNotify(T? value) => Value = value;

    public void Clear()
    {
        Value = default;
        if (IsSet)
            SetEventTime(TimedEvent.Clock, false);
    }

    public void SetEventTime(float time) => SetEventTime(time, IsSet);

    public void SetEventTime(float time, bool isSet)
    {
        var stored = time + TimedEvent.GutterT;
        _eventTime = isSet ? stored : -stored;
    }

    /// <summary>
    /// True in a frame in which another interval since the event has ended, and in the first frame after the event.
    /// Several intervals within one long frame count as one.
    /// </summary>
    public readonly bool FramePassesInterval(float interval)
    {
        var time = TimeSinceEvent;
        var multiple = MathF.Floor(time / interval) * interval;
        return time > multiple && TimeSinceEventBefore <= multiple;
    }

    /// <summary>The number of intervals that ended in this frame. The first one starts after the delay.</summary>
    public readonly int GetFrameTicks(float interval, float delay = 0)
    {
        var time = TimeSinceEvent - delay;
        if (time <= 0)
            return 0;
        var before = MathF.Max(TimeSinceEventBefore - delay, 0);
        return (int)MathF.Floor(time / interval) - (int)MathF.Floor(before / interval);
    }

    public static implicit operator TimedEvent<T>(T t) => new(t);
    public static implicit operator T?(TimedEvent<T> t) => t.Value;

    public static bool operator ==(TimedEvent<T> e, T? value) => Compare(e.Value, value);
    public static bool operator !=(TimedEvent<T> e, T? value) => !Compare(e.Value, value);

    public override readonly bool Equals(object? obj) => obj is TimedEvent<T> other && Compare(Value, other.Value);
    public override readonly int GetHashCode() => Value?.GetHashCode() ?? 0;

    public override readonly string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"{Value} T:{_eventTime}");

    private static bool Compare(T? a, T? b) =>
        typeof(T).IsValueType ? EqualityComparer<T>.Default.Equals(a, b) : ReferenceEquals(a, b);
}
