namespace Kelmora.Mathematics;

/// <summary>Keeps a list of watchers whole while they come, go or fail in the middle of being told.</summary>
internal static class WatcherList
{
    /// <summary>Appends the watcher (twice if asked twice), or removes its first occurrence.</summary>
    public static void Register<T>(List<T> watchers, T watcher, bool enable)
    {
        if (enable)
            watchers.Add(watcher);
        else
            watchers.Remove(watcher);
    }

    public static void Tell<T, TSource>(List<T> watchers, TSource source, Action<T, TSource> tell) where T : class
    {
        for (int i = 0; i < watchers.Count;)
        {
            T watcher = watchers[i];
            try
            {
                tell(watcher, source);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }

            // A watcher that left has been replaced at its place by the next one.
            if (i < watchers.Count && ReferenceEquals(watchers[i], watcher))
                i++;
        }
    }
}
