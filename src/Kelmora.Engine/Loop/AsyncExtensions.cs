using System.Runtime.CompilerServices;

namespace Kelmora.Engine;

public static class AsyncExtensions
{
    /// <summary>Lets an operation run on by itself; an error in it is logged.</summary>
    public static void Forget(this Task task) => Watch(task);

    /// <inheritdoc cref="Forget(Task)"/>
    public static void Forget(this ValueTask task)
    {
        if (!task.IsCompletedSuccessfully)
            Watch(task.AsTask());
    }

    /// <inheritdoc cref="Forget(Task)"/>
    public static void Forget<T>(this ValueTask<T> task)
    {
        if (!task.IsCompletedSuccessfully)
            Watch(task.AsTask());
    }

    private static async void Watch(Task task)
    {
        try { await task; }
        catch (OperationCanceledException) { }
        catch (Exception error) { Log.Exception(error); }
    }
}

/// <summary>Awaited, it goes on in the next frame, at the place where waiting code continues.</summary>
public readonly struct NextFrame : INotifyCompletion
{
    public static NextFrame Awaited => default;

    public NextFrame GetAwaiter() => this;
    public bool IsCompleted => false;
    public void GetResult() { }
    public void OnCompleted(Action continuation) => MainThread.PostNextFrame(continuation);
}
