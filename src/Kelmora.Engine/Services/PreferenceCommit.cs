namespace Kelmora.Engine;

/// <summary>A group of changes to the preferences that are written to the disk together or not at all.</summary>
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

    /// <summary>
    /// Writes the changes to the disk. Returns false when that fails; all values are then as they were before the
    /// commit.
    /// </summary>
    public bool Complete()
    {
        ObjectDisposedException.ThrowIf(!_open, this);
        Close();
        if (_store.BeginFlush().Result) return true;
        _store.Values = _before;
        return false;
    }

    /// <summary>
    /// Writes the changes to the disk on another thread. The result is false when that fails: the changes then stay in
    /// memory for the next flush, and the disk has the values from before the commit.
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
