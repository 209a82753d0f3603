using Kelmora.Foundation;

namespace Kelmora;

/// <summary>Holds the listeners for entities of one type.</summary>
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
        WatcherList.Tell(Listeners, (item, enable), static (listener, change) =>
        {
            // An earlier listener may have removed the entity, and then the others must not be told that it was added.
            if (change.item.IsRegistered)
                listener.RegisterEntity(change.item, change.enable);
        });
    }
}
