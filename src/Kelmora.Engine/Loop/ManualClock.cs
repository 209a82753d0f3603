namespace Kelmora.Engine;

/// <summary>A clock that goes forward only when a test tells it to.</summary>
public sealed class ManualClock : IClock
{
    public double Seconds { get; set; }

    public DateTime UtcNow { get; set; } = new(2026, 1, 1, 12, 0, 0, DateTimeKind.Utc);

    public void WaitUntil(double seconds) { }

    /// <summary>Moves both the seconds and the wall clock forward.</summary>
    public void Advance(double seconds)
    {
        Seconds += seconds;
        UtcNow = UtcNow.AddSeconds(seconds);
    }
}
