namespace Kelmora.Gui;

/// <summary>Has times for the player to see.</summary>
public interface IPlayTimer
{
    TimerState GetTimerState(int id);
}

public readonly record struct TimerState(TimeSpan Duration, TimerModes Mode);

public enum TimerModes
{
    CountDown = 0,
    Display = 1,
}
