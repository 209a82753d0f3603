namespace Kelmora.Engine;

public static class AsyncExtensions
{
    /// <summary>Lets an operation run on by itself; an error in it is logged.</summary>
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

    // Of an async void the thread's context keeps count, and whoever waits for that waits for ever.
    private static async Task Watch(Task task)
    {
        try { await task; }
        catch (OperationCanceledException) { }
        catch (Exception error) { Log.Exception(error); }
    }
}
