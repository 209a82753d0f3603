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
        if (_store.Flush()) return true;
        _store.Values = _before;
        return false;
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
