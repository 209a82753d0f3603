namespace Kelmora.Engine;

public static class Listeners
{
    /// <summary>Calls each listener of an event by itself: one that throws is logged and costs nobody else the news.</summary>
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
