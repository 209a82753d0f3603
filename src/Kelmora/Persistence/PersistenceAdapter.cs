namespace Kelmora.Persistence;

/// <summary>A place where saves are kept, each in a slot with a key.</summary>
public abstract partial class PersistenceAdapter
{
    /// <summary>Returns the slot with the key. Nothing is read or written yet.</summary>
    public abstract GameSave CreateInstance(string key);

    public abstract ListAwaiter GetSaves();

    /// <summary>The header of the save with the key; empty when there is none.</summary>
    public abstract GameMeta TryGetMeta(string key);

    /// <summary>Calls a stored continuation, and clears it first, so that it runs only once.</summary>
    public static void InvokeAndNull(ref Action? continuation)
    {
        var call = continuation;
        continuation = null;
        call?.Invoke();
    }
}
