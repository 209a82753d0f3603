using Kelmora.Foundation;

namespace Kelmora;

/// <summary>Everybody who follows one kind of entity.</summary>
public abstract class EntityListener(Type type)
{
    public Type Type { get; } = type;

    public abstract void NotifyEntity(MonoEntity entity, bool enable);
}

/// <inheritdoc/>
public sealed class EntityListener<T>() : EntityListener(typeof(T)) where T : MonoEntity
{
    public readonly List<IEntityListener<T>> Listeners = [];

    public void RegisterListener(IEntityListener<T> listener, bool enable) => Listeners.AddRemove(listener, enable);

    public override void NotifyEntity(MonoEntity entity, bool enable)
    {
        if (entity is not T item)
            return;
        // A copy: whoever is told may bring or remove entities, and so listeners. Who left by then has been told already,
        // and nobody hears of an entity as added after its end.
        foreach (var listener in Listeners.ToArray())
            if (Listeners.Contains(listener) && entity.IsRegistered)
                listener.RegisterEntity(item, enable);
    }
}
