namespace Kelmora.Engine;

/// <summary>
/// The game's times, constant within a frame. The master clocks are doubles, and only a new process restarts them.
/// <see cref="Now"/> minus <see cref="FrameTime"/> is always exactly the Now of the previous frame.
/// </summary>
public static class Clock
{
    // In seconds. A frame that took longer counts as this long, so that nothing leaps after a hitch.
    private const double LongestFrame = 0.2;

    /// <summary>
    /// In seconds. Aiming, beams and blows are exact only in steps up to this length, so a longer frame is simulated in
    /// several steps.
    /// </summary>
    public const float LongestStep = 0.05f;

    // In seconds. A longer frame comes from a minimised window or a sleeping machine, and must not count as slow
    // drawing.
    private const double SlowestFrame = 0.5;
    internal const double SecondsInHour = 3600;
    private const double FirstFrameTime = 1 / 60d;
    private const double Smoothing = 0.15;

    private static double _lastSeconds = double.NaN;
    private static double _smoothFrameTime = FirstFrameTime;
    private static double _stepTime;
    private static float _pictureTime;

    /// <summary>The source of real time; tests use a <see cref="ManualClock"/>.</summary>
    public static IClock Source { get; private set; } = new SystemClock();

    /// <summary>Game time in seconds, scaled by <see cref="TimeScale"/>.</summary>
    public static float Time => (float)Now;
    public static float FrameTime { get; private set; }
    public static float UnscaledTime => (float)UnscaledNow;
    public static float UnscaledFrameTime { get; private set; }

    /// <summary>
    /// How many seconds the last picture took. When that time is simulated in several steps, the first step has this
    /// value and the others have 0.
    /// </summary>
    public static float PictureTime { get; private set; }

    /// <summary>The average time between the latest pictures in seconds, not shortened after a hitch.</summary>
    public static float SmoothFrameTime => (float)_smoothFrameTime;

    /// <summary>
    /// Game time in seconds for shaders. It starts over every hour, so that a float stays precise enough. Shaders
    /// compute how long ago such a time was with <c>SecondsSince</c>.
    /// </summary>
    public static float TimeInHour => (float)(Now % SecondsInHour);

    /// <summary>The master clock of game time, in seconds.</summary>
    public static double Now { get; private set; }
    public static double UnscaledNow { get; private set; }

    /// <summary>The number of the present frame; the first one is 1.</summary>
    public static int FrameCount { get; private set; }

    /// <summary>The speed of game time: 1 is normal, 0 stops it.</summary>
    public static float TimeScale { get; set; } = 1;

    /// <summary>The highest number of frames per second; 0 or less for no limit.</summary>
    public static int TargetFrameRate { get; set; } = 60;

    /// <summary>
    /// The wall clock in UTC. When a long frame is simulated in several steps, it goes forward with each step as the
    /// other times do.
    /// </summary>
    public static DateTime UtcNow { get; private set; } = DateTime.UtcNow;

    public static void Use(IClock source)
    {
        Source = source;
        _lastSeconds = source.Seconds;
        UtcNow = source.UtcNow;
    }

    /// <summary>Sets all times as in a process that has run for <paramref name="now"/> seconds, for tests.</summary>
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

    /// <summary>
    /// Measures how long the last frame took. Returns the number of steps in which to simulate that time.
    /// </summary>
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
        PictureTime = _pictureTime;
        _pictureTime = 0;
        // The master clocks grow by the rounded frame times, so that code that adds up frame times never drifts away
        // from them.
        UnscaledFrameTime = (float)_stepTime;
        UnscaledNow += UnscaledFrameTime;
        FrameTime = UnscaledFrameTime * Math.Max(TimeScale, 0);
        Now += FrameTime;
    }
}
