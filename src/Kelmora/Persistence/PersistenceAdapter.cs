namespace Kelmora.Persistence;

/// <summary>A store of saves: gives out slots by key, lists its keys, and peeks at a slot's header.</summary>
public abstract partial class PersistenceAdapter
{
    /// <summary>The slot of a key. Nothing is read or written yet.</summary>
    public abstract GameSave CreateInstance(string key);

    public abstract ListAwaiter GetSaves();

    /// <summary>The header of a record; empty when there is none.</summary>
    public abstract GameMeta TryGetMeta(string key);

    /// <summary>Runs a stored continuation, which is forgotten first, so that it runs once.</summary>
    public static void InvokeAndNull(ref Action? continuation)
    {
        var call = continuation;
        continuation = null;
        call?.Invoke();
    }
}
