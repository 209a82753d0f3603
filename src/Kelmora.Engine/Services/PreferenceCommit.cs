namespace Kelmora.Engine;

/// <summary>Changes to the preferences that reach the disk together or not at all.</summary>
public sealed class PreferenceCommit : IDisposable
{
    private readonly PreferenceStore _store;
    private readonly Dictionary<string, object> _before;
    private bool _open = true;

    internal PreferenceCommit(PreferenceStore store)
    {
        _store = store;
        _before = new Dictionary<string, object>(store.Values);
        store.OpenCommits++;
    }

    /// <summary>Writes the changes. False when the disk refuses: then everything is as it was before the commit.</summary>
    public bool Complete()
    {
        ObjectDisposedException.ThrowIf(!_open, this);
        Close();
        if (_store.BeginFlush().Result) return true;
        _store.Values = _before;
        return false;
    }

    /// <summary>
    /// Leaves the writing to another thread. False when the disk refuses: then the changes stay in memory, and the next
    /// flush tries again; what is on the disk is as it was before the commit.
    /// </summary>
    public Task<bool> BeginComplete()
    {
        ObjectDisposedException.ThrowIf(!_open, this);
        Close();
        return _store.BeginFlush();
    }

    public void Dispose()
    {
        if (!_open) return;
        Close();
        _store.Values = _before;
    }

    private void Close()
    {
        _open = false;
        _store.OpenCommits--;
    }
}
