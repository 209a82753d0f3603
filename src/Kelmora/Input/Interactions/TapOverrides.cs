using System.Runtime.InteropServices;

namespace Kelmora.Input;

/// <summary>
/// Callbacks that replace what a tap or an order on a thing does. They also apply to everything below that thing.
/// </summary>
internal sealed class TapOverrides<T> where T : Delegate
{
    private readonly Dictionary<int, (Transform Target, T Callback)> _entries = [];

    /// <summary>
    /// Adds or removes a callback. Several for one thing are called in order, and the last one gives the result.
    /// </summary>
    public void Register(Transform target, T callback, bool enable)
    {
        var key = target.InstanceId;
        if (enable)
        {
            ref var entry = ref CollectionsMarshal.GetValueRefOrAddDefault(_entries, key, out _);
            entry = (target, (T)Delegate.Combine(entry.Callback, callback));
        }
        else if (_entries.TryGetValue(key, out var known))
        {
            if (Delegate.Remove(known.Callback, callback) is T rest)
                _entries[key] = (known.Target, rest);
            else
                _entries.Remove(key);
        }
    }

    /// <summary>The callback of a thing, or of the nearest one above it that has one; otherwise null.</summary>
    public T? Get(Transform? target)
    {
        if (_entries.Count > 0)
            for (; target is not null; target = target.Parent)
                if (_entries.TryGetValue(target.InstanceId, out var entry))
                    return entry.Callback;
        return null;
    }

    /// <summary>Removes the callbacks of one thing that was destroyed, if there is any.</summary>
    public void Prune()
    {
        foreach (var (key, entry) in _entries)
            if (!entry.Target.IsAlive())
            {
                _entries.Remove(key);
                return;
            }
    }
}
