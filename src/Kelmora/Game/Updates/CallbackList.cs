/*
 * Wraps a PriorityCalls of actions: Register adds a callback and returns an UpdateBinding, whose
 * Dispose hands its item back to Deregister.
 */
namespace Kelmora;

/// <summary>Callbacks that are all called together, in the order of their priority.</summary>
public sealed class CallbackList
{
    /// <summary>
    /// Delegates are compared by value, so a new delegate of the same method and target also finds
    /// the entry.
    /// </summary>
    private readonly PriorityCalls<Action> _calls = new(static callback => callback(), EqualityComparer<Action>.Default);

    public readonly record struct UpdateItem(int Priority, Action? Callback)
    {
        public static UpdateItem Invalid => default;
        public bool IsValid => Callback is not null;
    }

    public UpdateBinding Register(int priority, Action callback)
    {
        _calls.Add(priority, callback);
        return new UpdateBinding { BoundList = this, Update = new UpdateItem(priority, callback) };
    }

    public void Deregister(ref UpdateItem item)
    {
        if (item.Callback is { } callback)
            _calls.Remove(item.Priority, callback);
        // Clearing the caller's item makes a second call with it do nothing.
        item = UpdateItem.Invalid;
    }

    public void Invoke() => _calls.Invoke();
}
