using System.Runtime.InteropServices;

namespace Kelmora.Input;

/// <summary>Who takes over what a tap or an order on a thing does, by the thing. What is registered for a thing holds for all below it.</summary>
internal sealed class TapOverrides<T> where T : Delegate
{
    private readonly Dictionary<int, (Transform Target, T Callback)> _entries = [];

    /// <summary>Several callbacks for one thing are called in order; the answer is the last one's.</summary>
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

    /// <summary>That of the thing, or of the nearest above it.</summary>
    public T? Get(Transform? target)
    {
        if (_entries.Count > 0)
            for (; target is not null; target = target.Parent)
                if (_entries.TryGetValue(target.InstanceId, out var entry))
                    return entry.Callback;
        return null;
    }

    /// <summary>Forgets one thing that is gone, if there is any.</summary>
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
