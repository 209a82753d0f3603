using System.Buffers;

namespace Kelmora.Foundation;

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
        var count = watchers.Count;
        var told = ArrayPool<T>.Shared.Rent(count);
        watchers.CopyTo(told);
        foreach (T watcher in told.AsSpan(0, count))
        {
            // Another one may have taken it away meanwhile.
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
