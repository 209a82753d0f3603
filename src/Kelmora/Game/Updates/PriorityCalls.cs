namespace Kelmora;

/// <summary>
/// Calls its entries by ascending priority, and equal ones in the order of registration. Entries can be added and
/// removed during the calls. When one throws, the error is logged and the others are still called.
/// </summary>
internal sealed class PriorityCalls<T>(Action<T> call, IEqualityComparer<T> comparer) where T : class
{
    private readonly List<(int Priority, T Target)> _entries = [];

    // The index of the entry that is being called. It is corrected when entries before it are added or removed.
    private int _running = -1;

    public void Add(int priority, T target)
    {
        var at = End(priority);
        _entries.Insert(at, (priority, target));
        if (at <= _running)
            _running++;
    }

    /// <summary>Removes the entry. Of equal ones, the one that was added last.</summary>
    public void Remove(int priority, T target)
    {
        for (var i = End(priority) - 1; i >= 0 && _entries[i].Priority == priority; i--)
        {
            if (!comparer.Equals(_entries[i].Target, target))
                continue;
            _entries.RemoveAt(i);
            if (i <= _running)
                _running--;
            return;
        }
    }

    public void Invoke()
    {
        var outer = _running;
        for (_running = 0; _running < _entries.Count; _running++)
        {
            try { call(_entries[_running].Target); }
            catch (Exception error) { Log.Exception(error); }
        }
        _running = outer;
    }

    private int End(int priority)
    {
        int low = 0, high = _entries.Count;
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (_entries[middle].Priority <= priority)
                low = middle + 1;
            else
                high = middle;
        }
        return low;
    }
}
