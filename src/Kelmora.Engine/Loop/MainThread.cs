using System.Globalization;
using System.Threading;

namespace Kelmora.Engine;

/// <summary>
/// Continues code that waits (await) on the main thread, at one place of the frame and in the order in which it was
/// queued.
/// </summary>
public sealed class MainThread : SynchronizationContext
{
    private record struct Waiting(SendOrPostCallback Call, object? State, int Frame);

    private static readonly MainThread Context = new();
    private readonly object _gate = new();
    private readonly Queue<Waiting> _waiting = new();
    private readonly Queue<Waiting> _due = new();

    static MainThread()
    {
        TaskScheduler.UnobservedTaskException += static (_, lost) =>
        {
            Log.Exception(lost.Exception);
            lost.SetObserved();
        };
        // Numbers are written and read alike on every machine. The player's own culture is kept for dates and for the
        // choice of a language.
        Application.Culture = CultureInfo.CurrentCulture;
        CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
    }

    /// <summary>Makes the calling thread the main thread, on which waiting code continues.</summary>
    public static void Enter()
    {
        if (Current != Context)
            SetSynchronizationContext(Context);
    }

    /// <summary>
    /// Queues a call that runs on the main thread in this frame or the next. Can be used from any thread.
    /// </summary>
    public static void Post(Action call) => Context.Add(call, 0);

    public override void Post(SendOrPostCallback d, object? state)
    {
        lock (_gate)
            _waiting.Enqueue(new Waiting(d, state, 0));
    }

    public override SynchronizationContext CreateCopy() => this;

    internal static void PostNextFrame(Action call) => Context.Add(call, Clock.FrameCount + 1);

    internal static void RunWaiting() => Context.Run();

    /// <summary>Drops all queued calls.</summary>
    public static void Clear()
    {
        lock (Context._gate)
            Context._waiting.Clear();
    }

    private void Add(Action call, int frame)
    {
        lock (_gate)
            _waiting.Enqueue(new Waiting(static state => ((Action)state!)(), call, frame));
    }

    private void Run()
    {
        lock (_gate)
        {
            for (var left = _waiting.Count; left > 0; left--)
            {
                var next = _waiting.Dequeue();
                (next.Frame <= Clock.FrameCount ? _due : _waiting).Enqueue(next);
            }
        }
        while (_due.TryDequeue(out var next))
        {
            try { next.Call(next.State); }
            catch (Exception error) { Log.Exception(error); }
        }
    }
}
