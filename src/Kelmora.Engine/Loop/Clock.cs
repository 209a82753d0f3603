namespace Kelmora.Engine;

/// <summary>
/// The game's times, constant within a frame. Masters are doubles; only a new process restarts them.
/// Now minus frame time is always, exactly, the Now of the previous frame.
/// </summary>
public static class Clock
{
    // A frame that took longer counts as this long: nothing leaps after a hitch.
    private const double LongestFrame = 0.2;

    /// <summary>Aim, beams and blows are true down to steps of this length; a longer frame is lived through in several.</summary>
    public const float LongestStep = 0.05f;

    // One pause, of a minimised window or a sleeping machine, must not pass for slow drawing.
    private const double SlowestFrame = 0.5;
    internal const double SecondsInHour = 3600;
    private const double FirstFrameTime = 1 / 60d;
    private const double Smoothing = 0.15;

    private static double _lastSeconds = double.NaN;
    private static double _smoothFrameTime = FirstFrameTime;
    private static double _stepTime;
    private static float _pictureTime;

    /// <summary>Where real time comes from; tests put a <see cref="ManualClock"/> here.</summary>
    public static IClock Source { get; private set; } = new SystemClock();

    /// <summary>Scaled game time in seconds.</summary>
    public static float Time => (float)Now;
    public static float FrameTime { get; private set; }
    public static float UnscaledTime => (float)UnscaledNow;
    public static float UnscaledFrameTime { get; private set; }

    /// <summary>
    /// How long the last picture took. After a slow one the world lives through that time in several frames: it is told in the first, and 0
    /// in the others.
    /// </summary>
    public static float PictureTime { get; private set; }

    /// <summary>How long pictures really take, averaged over some of them.</summary>
    public static float SmoothFrameTime => (float)_smoothFrameTime;

    /// <summary>
    /// Game time as shaders see it: it starts over every hour, so that it never grows coarse. They tell the age of such
    /// a stamp by <c>SecondsSince</c>.
    /// </summary>
    public static float TimeInHour => (float)(Now % SecondsInHour);

    /// <summary>The scaled master clock.</summary>
    public static double Now { get; private set; }
    public static double UnscaledNow { get; private set; }

    /// <summary>Counts from 1 in the first frame.</summary>
    public static int FrameCount { get; private set; }

    /// <summary>How fast game time runs; 0 stops it.</summary>
    public static float TimeScale { get; set; } = 1;

    /// <summary>Frames a second that the limiter keeps to; 0 or less is without a limit.</summary>
    public static int TargetFrameRate { get; set; } = 60;

    /// <summary>The wall clock. After a slow picture it comes to the present in the same frames as all other times.</summary>
    public static DateTime UtcNow { get; private set; } = DateTime.UtcNow;

    public static void Use(IClock source)
    {
        Source = source;
        (_lastSeconds, UtcNow) = (source.Seconds, source.UtcNow);
    }

    /// <summary>Everything as in a process that has run for some seconds, for tests.</summary>
    public static void Restart(IClock source, double now = 0)
    {
        Use(source);
        Now = now;
        UnscaledNow = now;
        FrameTime = 0;
        UnscaledFrameTime = 0;
        FrameCount = 0;
        TimeScale = 1;
        TargetFrameRate = 60;
        _smoothFrameTime = FirstFrameTime;
    }

    /// <summary>Looks how long the last frame took. Returns the number of steps to live through that time in.</summary>
    internal static int Measure(bool inSteps)
    {
        var seconds = Source.Seconds;
        var passed = double.IsNaN(_lastSeconds) ? 0 : Math.Max(seconds - _lastSeconds, 0);
        _lastSeconds = seconds;
        _smoothFrameTime += (Math.Min(passed, SlowestFrame) - _smoothFrameTime) * Smoothing;
        _stepTime = Math.Min(passed, LongestFrame);
        _pictureTime = (float)_stepTime;
        UtcNow = Source.UtcNow.AddSeconds(-_stepTime);
        var steps = inSteps ? Math.Max((int)Math.Ceiling(_stepTime / LongestStep), 1) : 1;
        _stepTime /= steps;
        return steps;
    }

    internal static void Advance()
    {
        FrameCount++;
        UtcNow = UtcNow.AddSeconds(_stepTime);
        (PictureTime, _pictureTime) = (_pictureTime, 0);
        // The masters grow by the rounded times that are handed out, so that nobody who adds those up drifts away.
        UnscaledFrameTime = (float)_stepTime;
        UnscaledNow += UnscaledFrameTime;
        FrameTime = UnscaledFrameTime * Math.Max(TimeScale, 0);
        Now += FrameTime;
    }
}
