namespace Kelmora.Engine;

public static class AsyncExtensions
{
    /// <summary>Lets a task run on without being awaited; an error in it is logged.</summary>
    public static void Forget(this Task task) => _ = Watch(task);

    /// <inheritdoc cref="Forget(Task)"/>
    public static void Forget(this ValueTask task)
    {
        if (!task.IsCompletedSuccessfully)
            _ = Watch(task.AsTask());
    }

    /// <inheritdoc cref="Forget(Task)"/>
    public static void Forget<T>(this ValueTask<T> task)
    {
        if (!task.IsCompletedSuccessfully)
            _ = Watch(task.AsTask());
    }

    // Not an async void: the synchronization context counts those, and code that waits for that count would wait
    // forever.
    private static async Task Watch(Task task)
    {
        try { await task; }
        catch (OperationCanceledException) { }
        catch (Exception error) { Log.Exception(error); }
    }
}
