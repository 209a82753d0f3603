using System.Threading;

namespace Kelmora.Engine;

/// <summary>Runs what waiting code left to do, at one place of the frame, first in first out.</summary>
public sealed class MainThread : SynchronizationContext
{
    private static readonly MainThread Context = new();
    private readonly object _gate = new();
    private Queue<(SendOrPostCallback Call, object? State)> _waiting = new();
    private Queue<(SendOrPostCallback Call, object? State)> _running = new();

    /// <summary>Makes the calling thread the one that everything runs on.</summary>
    public static void Enter()
    {
        if (Current != Context)
            SetSynchronizationContext(Context);
    }

    /// <summary>Queues a call for this or the next frame; safe from any thread.</summary>
    public static void Post(Action call) => Context.Post(static state => ((Action)state!)(), call);

    public override void Post(SendOrPostCallback d, object? state)
    {
        lock (_gate)
            _waiting.Enqueue((d, state));
    }

    public override void Send(SendOrPostCallback d, object? state) => d(state);
    public override SynchronizationContext CreateCopy() => this;

    internal static void RunWaiting() => Context.Run();

    private void Run()
    {
        lock (_gate)
            (_waiting, _running) = (_running, _waiting);
        while (_running.TryDequeue(out var next))
        {
            try { next.Call(next.State); }
            catch (Exception error) { Log.Exception(error); }
        }
    }
}
