namespace Kelmora;

/// <summary>Tells whoever asked about every entity of a kind that comes into the world or leaves it.</summary>
public sealed class EntityListeners
{
    public readonly List<EntityListener> Listeners = [];

    public World? World { get; private set; }

    public void Initialise(World world) => World = world;

    public void RegisterEntity(MonoEntity entity, bool enable)
    {
        // A copy: followers may come and go in the call, and kinds with them.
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

    /// <summary>A new listener hears of all present entities as added, a leaving one as removed.</summary>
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
        // A copy, because a callback may make or remove entities. Who left meanwhile was told as removed already.
        foreach (var entity in new List<MonoEntity>(World.Entities))
            if (entity is T item && (!enable || World.Entities.Contains(entity)))
                callback.RegisterEntity(item, enable);
    }
}
