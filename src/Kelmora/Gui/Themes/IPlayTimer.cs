namespace Kelmora.Gui;

/// <summary>Provides times that are shown to the player.</summary>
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
