using System.Collections;
using Kelmora.Foundation;

namespace Kelmora.Input;

/// <summary>
/// What the player has selected, in order; the first is the hero of the selection. Changes are told once they are
/// complete, when the outermost <see cref="ChangeScope"/> closes.
/// </summary>
public sealed partial class SelectionManager : Component, IEnumerable<MonoEntity>
{
    private readonly List<SelectedEntity> _items = [];
    private readonly List<IListener> _listeners = [];
    private int _changeScopes;

    /// <summary>Told of every change, and also when a change changed nothing.</summary>
    public interface IListener
    {
        void NotifySelectionChanged();
    }

    /// <summary>Another one is the first, or none is.</summary>
    public event Action<MonoEntity?>? HeroChanged;

    public int Count => _items.Count;

    public MonoEntity? GetHeroEntity() => _items.Count > 0 ? _items[0].Entity : null;

    public bool ContainsItem(MonoEntity entity) => IndexOf(entity) >= 0;

    /// <summary>In seconds; -1 when it is not selected.</summary>
    public float GetTimeSinceSelected(MonoEntity entity) => IndexOf(entity) is >= 0 and var index ? _items[index].Selected.TimeSinceEvent : -1;

    public void Clear()
    {
        using var change = new ChangeScope(this);
        // Whoever hears of it may select others, which stay, or leave by itself.
        var leaving = _items.ToArray();
        foreach (var item in leaving)
            if (_items.Contains(item))
                Tell(item.Entity, false);
        foreach (var item in leaving)
            _items.Remove(item);
    }

    /// <summary>The same entity may be there more than once.</summary>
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

    /// <summary>Selects one alone, or besides the others.</summary>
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

    /// <summary>For a button that stands for it: a second press lets it go.</summary>
    public void ToggleEntity(MonoEntity entity)
    {
        if (ContainsItem(entity))
            Clear();
        else
            SelectEntity(entity, append: false);
    }

    /// <summary>Another entity takes the place of a selected one, as if it had been selected from the start.</summary>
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

    /// <summary>Tells somebody something. One that fails keeps nothing from the others.</summary>
    private void Guarded<T>(Action<SelectionManager, T> tell, T whom)
    {
        try { tell(this, whom); }
        catch (Exception error) { Log.Exception(error, this); }
    }

    public readonly record struct SelectedEntity(MonoEntity Entity, TimedEvent Selected);
}
