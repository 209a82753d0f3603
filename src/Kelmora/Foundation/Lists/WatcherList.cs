using System.Buffers;

namespace Kelmora.Foundation;

/// <summary>
/// Notifies a list of watchers. While they are notified, watchers may be added or removed, and may throw exceptions.
/// </summary>
internal static class WatcherList
{
    /// <summary>
    /// Adds the watcher (once more, if the list contains it already), or removes its first occurrence.
    /// </summary>
    public static void Register<T>(List<T> watchers, T watcher, bool enable)
    {
        if (enable)
            watchers.Add(watcher);
        else
            watchers.Remove(watcher);
    }

    public static void Tell<T, TSource>(List<T> watchers, TSource source, Action<T, TSource> tell) where T : class
    {
        var count = watchers.Count;
        var told = ArrayPool<T>.Shared.Rent(count);
        watchers.CopyTo(told);
        foreach (var watcher in told.AsSpan(0, count))
        {
            // Another watcher may have removed this one in the meantime.
            if (!watchers.Contains(watcher))
                continue;
            try
            {
                tell(watcher, source);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
        ArrayPool<T>.Shared.Return(told, clearArray: true);
    }
}
