using System.Diagnostics;
using System.Threading;
using Kelmora.Engine.Graphics;

namespace Kelmora.Testing;

/// <summary>
/// A world without a window, in which time passes only by <see cref="Step"/> and <see cref="Run"/>, chance is seeded and
/// the log is recorded. It starts as a new process would, and does not affect the next test.
/// </summary>
public class TestWorld : IDisposable
{
    private static readonly TimeSpan LongestWork = TimeSpan.FromSeconds(20);

    private readonly SynchronizationContext? _before = SynchronizationContext.Current;

    public TestWorld()
    {
        Clear();
        Template.IsStrict = true;
        MainThread.Enter();
        Clock.Restart(Time);
        Chance.Seed(1);
        Scene = Scenes.Create("Test");
        Log = new LogRecorder();
    }

    /// <summary>The frame clock and the wall clock.</summary>
    public ManualClock Time { get; } = new();

    /// <summary>An open scene for the things of the test.</summary>
    public Scene Scene { get; }

    public LogRecorder Log { get; }

    /// <summary>Adds an object with one component to the scene.</summary>
    public T Add<T>(string name = "") where T : Component, new() => Scene.Add(name).Add<T>();

    /// <summary>Runs this number of frames, each after the same time.</summary>
    public void Step(int frames = 1, double frameTime = 1 / 60d)
    {
        for (; frames > 0; frames--)
        {
            Time.Advance(frameTime);
            FrameLoop.Step();
        }
    }

    /// <summary>Runs frames for this many seconds.</summary>
    public void Run(double seconds, int framesPerSecond = 60) => Step((int)Math.Round(seconds * framesPerSecond), 1d / framesPerSecond);

    /// <summary>Runs frames until the condition holds; throws when it does not within the time.</summary>
    public void RunUntil(Func<bool> condition, double atMost = 10)
    {
        for (var end = Time.Seconds + atMost; !condition(); Step())
            if (Time.Seconds > end)
                throw new TimeoutException($"The condition did not hold within {atMost} seconds.");
    }

    /// <summary>Runs frames until the task has ended, and returns its result or throws its error. The task may use other threads.</summary>
    public void Finish(Task task)
    {
        var started = Stopwatch.GetTimestamp();
        for (var frame = 0; !task.IsCompleted; frame++)
        {
            if (Stopwatch.GetElapsedTime(started) > LongestWork)
                throw new TimeoutException("The task did not end in time.");
            if (frame > 100)
                Thread.Sleep(1);
            Step();
        }
        task.GetAwaiter().GetResult();
    }

    /// <inheritdoc cref="Finish(Task)"/>
    public T Finish<T>(Task<T> task)
    {
        Finish((Task)task);
        return task.Result;
    }

    public virtual void Dispose()
    {
        Clear();
        Log.Dispose();
        SynchronizationContext.SetSynchronizationContext(_before);
        GC.SuppressFinalize(this);
    }

    private static void Clear()
    {
        Scenes.Clear();
        Scenes.Forget();
        Assets.Clear();
        Texts.Clear();
        ShaderGlobals.Reset();
        Atmosphere.Current = new();
        Draw.Queue.Clear();
        Preferences.Open(null);
        MainThread.Clear();
        FrameLoop.TellFocus(true);
    }
}
