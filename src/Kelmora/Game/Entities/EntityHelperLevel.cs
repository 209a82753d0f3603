using Kelmora.Foundation;

namespace Kelmora;

/// <summary>The level of an entity, and the listeners that are notified when it changes.</summary>
public struct EntityHelperLevel
{
    private int _level;
    private List<IOnEntityLevel>? _levelListeners;

    public readonly int Level => _level;

    public void RegisterLevelListener(IEntityLevelable? owner, IOnEntityLevel callback, bool enable, bool prewarm)
    {
        (_levelListeners ??= []).AddRemove(callback, enable);
        if (!prewarm || owner is null || _level < 0)
            return;
        if (enable)
            callback.NotifyLevel(owner, -1, _level);
        else
            callback.NotifyLevel(owner, _level, -1);
    }

    /// <summary>Notifies the listeners that the entity appears with its level, or disappears.</summary>
    public readonly void NotifyInitialise(IEntityLevelable? owner, bool enable) =>
        Notify(owner, enable ? -1 : _level, enable ? _level : -1);

    public void SetLevel(IEntityLevelable? owner, int level)
    {
        var old = _level;
        _level = level;
        Notify(owner, old, level);
    }

    /// <summary>
    /// Writes or reads the level. The listeners are notified in both cases, so that they can update themselves.
    /// </summary>
    public bool Serialize(IEntityLevelable? owner, JBScope scope)
    {
        var level = _level;
        if (!scope.SerializeVariant(ref level) && !scope.IsWriting)
            return false;
        SetLevel(owner, level);
        return true;
    }

    private readonly void Notify(IEntityLevelable? owner, int olevel, int nlevel)
    {
        if (owner is not null && _levelListeners is not null)
            WatcherList.Tell(_levelListeners, (owner, olevel, nlevel),
                static (listener, change) => listener.NotifyLevel(change.owner, change.olevel, change.nlevel));
    }
}
