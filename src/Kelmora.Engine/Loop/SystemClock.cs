using System.Diagnostics;
using static SDL.SDL3;

namespace Kelmora.Engine;

/// <summary>The clock of the machine.</summary>
public sealed class SystemClock : IClock
{
    private const double Nanoseconds = 1e9;

    private readonly long _start = Stopwatch.GetTimestamp();

    public double Seconds => Stopwatch.GetElapsedTime(_start).TotalSeconds;

    public DateTime UtcNow => DateTime.UtcNow;

    public void WaitUntil(double seconds)
    {
        var left = seconds - Seconds;
        // The precise delay of SDL would keep a core busy while it waits.
        if (left > 0)
            SDL_DelayNS((ulong)(left * Nanoseconds));
    }
}
