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
