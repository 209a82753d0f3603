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
        WatcherList.Tell(Listeners, (item, enable), static (listener, change) =>
        {
            // One who was told earlier may have ended it: nobody hears of it as added after that.
            if (change.item.IsRegistered)
                listener.RegisterEntity(change.item, change.enable);
        });
    }
}
