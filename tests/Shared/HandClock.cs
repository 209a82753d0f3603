namespace Kelmora.Testing;

/// <summary>Runs frames by hand, as long as the test says.</summary>
public sealed class HandClock
{
    private readonly ManualClock _clock = new();

    public HandClock()
    {
        Clock.Restart(_clock);
        Frame(0);
    }

    /// <param name="seconds">At most 0.2: longer frames are cut.</param>
    public void Frame(double seconds = 0.1)
    {
        _clock.Advance(seconds);
        FrameLoop.Step();
    }
}
