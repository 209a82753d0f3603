namespace Kelmora.Engine;

/// <summary>A source of time: the machine's clock, or one that a test sets.</summary>
public interface IClock
{
    /// <summary>Seconds since some fixed moment; never runs backwards.</summary>
    double Seconds { get; }

    DateTime UtcNow { get; }

    /// <summary>Waits until <see cref="Seconds"/> has reached a value.</summary>
    void WaitUntil(double seconds);
}
