using System.Diagnostics;
using System.Threading;

namespace Kelmora.Engine;

/// <summary>The machine's own time.</summary>
public sealed class SystemClock : IClock
{
    // The operating system may sleep longer than asked, so the last stretch is spent awake.
    private const double SleepPrecision = 0.002;

    private readonly long _start = Stopwatch.GetTimestamp();

    public double Seconds => Stopwatch.GetElapsedTime(_start).TotalSeconds;

    public DateTime UtcNow => DateTime.UtcNow;

    public void WaitUntil(double seconds)
    {
        var sleep = seconds - Seconds - SleepPrecision;
        if (sleep > 0)
            Thread.Sleep(TimeSpan.FromSeconds(sleep));
        while (Seconds < seconds)
            Thread.SpinWait(20);
    }
}
