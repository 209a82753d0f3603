namespace Kelmora;

/// <summary>Calls put off to the end of the frame's updates, one for each who asked, however often.</summary>
public sealed class Invokables
{
    private readonly HashSet<IInvokable> _asked = new(ReferenceEqualityComparer.Instance);
    private List<IInvokable> _waiting = [];
    private List<IInvokable> _running = [];

    /// <summary>Asks for a call; false when it was asked for already.</summary>
    public bool RequieInvoke(IInvokable invokable)
    {
        if (!_asked.Add(invokable))
            return false;
        _waiting.Add(invokable);
        return true;
    }

    /// <summary>Calls everybody who asked, in that order. Who asks meanwhile is called in the next pass.</summary>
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
