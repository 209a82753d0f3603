using System.Collections;
using Kelmora.Foundation;

namespace Kelmora.Input;

/// <summary>
/// The entities that the player has selected, in order. The first one is the hero of the selection. Listeners are told
/// of changes when the outermost <see cref="ChangeScope"/> closes.
/// </summary>
public sealed partial class SelectionManager : Component, IEnumerable<MonoEntity>
{
    private readonly List<SelectedEntity> _items = [];
    private readonly List<IListener> _listeners = [];
    private int _changeScopes;

    /// <summary>Is told after every change, even if the selection is the same as before.</summary>
    public interface IListener
    {
        void NotifySelectionChanged();
    }

    /// <summary>Raised when another entity is the first one, or with null when none is selected.</summary>
    public event Action<MonoEntity?>? HeroChanged;

    public int Count => _items.Count;

    public MonoEntity? GetHeroEntity() => _items.Count > 0 ? _items[0].Entity : null;

    public bool ContainsItem(MonoEntity entity) => IndexOf(entity) >= 0;

    /// <summary>Seconds since the entity was selected; -1 when it isn't selected.</summary>
    public float GetTimeSinceSelected(MonoEntity entity) => IndexOf(entity) is >= 0 and var index ? _items[index].Selected.TimeSinceEvent : -1;

    public void Clear()
    {
        using var change = new ChangeScope(this);
        // When an entity is told, it may select others, which stay selected, or it may remove itself.
        var leaving = _items.ToArray();
        foreach (var item in leaving)
            if (_items.Contains(item))
                Tell(item.Entity, false);
        foreach (var item in leaving)
            _items.Remove(item);
    }

    /// <summary>Adds an entity to the selection, even if it is already in it.</summary>
    public bool AddItem(MonoEntity entity)
    {
        using var change = new ChangeScope(this);
        _items.Add(new(entity, TimedEvent.Now));
        Tell(entity, true);
        return true;
    }

    public bool RemoveItem(MonoEntity entity)
    {
        using var change = new ChangeScope(this);
        if (IndexOf(entity) is >= 0 and var index)
            _items.RemoveAt(index);
        Tell(entity, false);
        return true;
    }

    public void AddRange(IEnumerable<MonoEntity> entities)
    {
        foreach (var entity in entities)
            AddItem(entity);
    }

    public void RemoveRange(IEnumerable<MonoEntity> entities)
    {
        foreach (var entity in entities)
            RemoveItem(entity);
    }

    /// <summary>Selects an entity, either alone or in addition to the others.</summary>
    public void SelectEntity(MonoEntity? entity, bool append)
    {
        using var change = new ChangeScope(this);
        if (!append)
            Clear();
        if (entity is null)
            return;
        AddItem(entity);
        (entity as IEntitySounds)?.SelectSound.Begin().Play();
    }

    /// <summary>Selects an entity, or clears the selection if the entity is already selected.</summary>
    public void ToggleEntity(MonoEntity entity)
    {
        if (ContainsItem(entity))
            Clear();
        else
            SelectEntity(entity, append: false);
    }

    /// <summary>
    /// Replaces a selected entity by another one, which keeps its place and the time of its selection.
    /// </summary>
    public void Substitute(MonoEntity? oldItem, MonoEntity? newItem)
    {
        if (ReferenceEquals(oldItem, newItem) || oldItem is null)
            return;
        if (newItem is null)
        {
            RemoveItem(oldItem);
            return;
        }
        if (!ContainsItem(oldItem))
            return;
        using var change = new ChangeScope(this);
        Tell(oldItem, false);
        var index = _items.FindLastIndex(item => ReferenceEquals(item.Entity, oldItem));
        if (index < 0)
            return;
        _items[index] = _items[index] with { Entity = newItem };
        Tell(newItem, true);
    }

    public void RegisterListener(IListener listener, bool enable) => _listeners.AddRemove(listener, enable);

    public Enumerator GetEnumerator() => new(this);
    IEnumerator<MonoEntity> IEnumerable<MonoEntity>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private int IndexOf(MonoEntity entity)
    {
        for (var i = 0; i < _items.Count; i++)
            if (ReferenceEquals(_items[i].Entity, entity))
                return i;
        return -1;
    }

    private void TellChanged(MonoEntity? formerHero)
    {
        var hero = GetHeroEntity();
        if (!ReferenceEquals(hero, formerHero))
            Guarded(static (selection, hero) => selection.HeroChanged?.Invoke(hero), hero);
        foreach (var listener in _listeners.ToArray())
            Guarded(static (_, listener) => listener.NotifySelectionChanged(), listener);
    }

    private void Tell(MonoEntity entity, bool isSelected)
    {
        if (entity is IEntitySelectable)
            Guarded((_, entity) => ((IEntitySelectable)entity).NotifySelected(isSelected), entity);
    }

    /// <summary>
    /// Calls a listener. If it throws, the exception is logged, and the other listeners are still called.
    /// </summary>
    private void Guarded<T>(Action<SelectionManager, T> tell, T whom)
    {
        try { tell(this, whom); }
        catch (Exception error) { Log.Exception(error, this); }
    }

    public readonly record struct SelectedEntity(MonoEntity Entity, TimedEvent Selected);
}
