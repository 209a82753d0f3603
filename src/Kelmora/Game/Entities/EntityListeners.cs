namespace Kelmora;

/// <summary>Notifies listeners of every entity of a type that enters or leaves the world.</summary>
public sealed class EntityListeners
{
    public readonly List<EntityListener> Listeners = [];

    public World? World { get; private set; }

    public void Initialise(World world) => World = world;

    public void RegisterEntity(MonoEntity entity, bool enable)
    {
        // A copy is used, because listeners can be added and removed during the call.
        foreach (var listener in Listeners.ToArray())
            listener.NotifyEntity(entity, enable);
    }

    public EntityListener<T>? GetListener<T>() where T : MonoEntity
    {
        foreach (var listener in Listeners)
            if (listener is EntityListener<T> found)
                return found;
        return null;
    }

    /// <summary>
    /// Adds or removes a listener. The listener is also notified of all present entities, as added or as removed.
    /// </summary>
    public void RegisterListener<T>(IEntityListener<T> callback, bool enable) where T : MonoEntity
    {
        var listener = GetListener<T>();
        if (listener is null && enable)
            Listeners.Add(listener = new EntityListener<T>());
        if (listener is not null)
        {
            listener.RegisterListener(callback, enable);
            if (listener.Listeners.Count == 0)
                Listeners.Remove(listener);
        }
        if (World is null)
            return;
        // A copy is used, because the callback can create and remove entities. For an entity that was removed
        // meanwhile, the listener has been notified already.
        foreach (var entity in new List<MonoEntity>(World.Entities))
            if (entity is T item && (!enable || World.Entities.Contains(entity)))
                callback.RegisterEntity(item, enable);
    }
}
