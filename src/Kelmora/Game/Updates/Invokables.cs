namespace Kelmora;

/// <summary>Calls objects at the end of the frame's updates: each one once, however often it was requested.</summary>
public sealed class Invokables
{
    private readonly HashSet<IInvokable> _asked = new(ReferenceEqualityComparer.Instance);
    private List<IInvokable> _waiting = [];
    private List<IInvokable> _running = [];

    /// <summary>Requests a call. Returns false when the call was requested already.</summary>
    public bool RequieInvoke(IInvokable invokable)
    {
        if (!_asked.Add(invokable))
            return false;
        _waiting.Add(invokable);
        return true;
    }

    /// <summary>
    /// Calls all objects that were requested, in that order. Requests made during these calls wait for the next time.
    /// </summary>
    public void InvokeSet()
    {
        if (_waiting.Count == 0)
            return;
        (_waiting, _running) = (_running, _waiting);
        _asked.Clear();
        foreach (var invokable in _running)
        {
            try { invokable.OnInvoke(); }
            catch (Exception error) { Log.Exception(error); }
        }
        _running.Clear();
    }
}
