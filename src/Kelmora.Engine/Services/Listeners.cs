namespace Kelmora.Engine;

public static class Listeners
{
    /// <summary>
    /// Calls each listener of an event. An exception in one of them is logged, and the others are called all the same.
    /// </summary>
    public static void Each<T>(this T? listeners, Action<T> call) where T : Delegate
    {
        if (listeners is null)
            return;
        foreach (var listener in listeners.GetInvocationList())
        {
            try { call((T)listener); }
            catch (Exception error) { Log.Exception(error); }
        }
    }
}
