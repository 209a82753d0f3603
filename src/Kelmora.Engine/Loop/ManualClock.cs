namespace Kelmora.Engine;

/// <summary>Time that passes only when told to.</summary>
public sealed class ManualClock : IClock
{
    public double Seconds { get; set; }

    public DateTime UtcNow { get; set; } = new(2026, 1, 1, 12, 0, 0, DateTimeKind.Utc);

    public void WaitUntil(double seconds) { }

    /// <summary>Both clocks go on.</summary>
    public void Advance(double seconds)
    {
        Seconds += seconds;
        UtcNow = UtcNow.AddSeconds(seconds);
    }
}
