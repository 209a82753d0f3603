namespace Kelmora.Engine;

/// <summary>Where time comes from: the machine, or a test's hand.</summary>
public interface IClock
{
    /// <summary>Seconds since some fixed moment; never runs backwards.</summary>
    double Seconds { get; }

    DateTime UtcNow { get; }

    /// <summary>Lets time pass until the moment is reached.</summary>
    void WaitUntil(double seconds);
}
