/*
 * Wraps a PriorityCalls of updatables, whose entries are removed either through the Reference that
 * Register returns or by a call with the same priority and object and enable false.
 */
namespace Kelmora;

/// <summary>Objects that are called in every frame while they are registered, in the order of their priority.</summary>
public sealed class Updatables
{
    /// <summary>
    /// Objects are matched by identity, even when their type defines its own equality.
    /// </summary>
    private readonly PriorityCalls<IUpdatable> _calls = new(static updatable => updatable.OnUpdate(), ReferenceEqualityComparer.Instance);

    public readonly record struct UpdateItem(int Priority, IUpdatable? Updatable)
    {
        public static UpdateItem Invalid => default;
        public bool IsValid => Updatable is not null;
    }

    /// <summary>A registration. Disposing it removes the object from the list.</summary>
    public struct Reference : IDisposable
    {
        public Updatables? BoundList;
        public UpdateItem Update;

        public static Reference Invalid => default;
        public readonly bool IsValid => Update.IsValid;

        public void Dispose()
        {
            // A default reference has no list, so this check comes first. Deregister clears
            // Update, which makes a repeated Dispose harmless.
            if (IsValid)
                BoundList!.Deregister(ref Update);
        }
    }

    public Reference Register(int priority, IUpdatable updatable)
    {
        _calls.Add(priority, updatable);
        return new Reference { BoundList = this, Update = new UpdateItem(priority, updatable) };
    }

    /// <summary>
    /// Removal searches only the entries of the given priority: an object registered at 5 isn't
    /// found at 3, and stays.
    /// </summary>
    public void Register(int priority, IUpdatable updatable, bool enable)
    {
        if (enable)
            _calls.Add(priority, updatable);
        else
            _calls.Remove(priority, updatable);
    }

    public void Deregister(ref UpdateItem item)
    {
        if (item.Updatable is { } updatable)
            _calls.Remove(item.Priority, updatable);
        item = UpdateItem.Invalid;
    }

    public void Invoke() => _calls.Invoke();
}
