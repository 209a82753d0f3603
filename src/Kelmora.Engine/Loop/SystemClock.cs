using System.Diagnostics;
using static SDL.SDL3;

namespace Kelmora.Engine;

/// <summary>The machine's own time.</summary>
public sealed class SystemClock : IClock
{
    private const double Nanoseconds = 1e9;

    private readonly long _start = Stopwatch.GetTimestamp();

    public double Seconds => Stopwatch.GetElapsedTime(_start).TotalSeconds;

    public DateTime UtcNow => DateTime.UtcNow;

    public void WaitUntil(double seconds)
    {
        var left = seconds - Seconds;
        // Not the precise one: it would keep a core busy for longer than the frame itself takes.
        if (left > 0)
            SDL_DelayNS((ulong)(left * Nanoseconds));
    }
}
