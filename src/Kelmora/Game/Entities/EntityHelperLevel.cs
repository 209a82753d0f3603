using Kelmora.Foundation;

namespace Kelmora;

/// <summary>The level that a levelable entity holds, and who is told of it.</summary>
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

    /// <summary>The entity comes into play, or leaves.</summary>
    public readonly void NotifyInitialise(IEntityLevelable? owner, bool enable) =>
        Notify(owner, enable ? -1 : _level, enable ? _level : -1);

    public void SetLevel(IEntityLevelable? owner, int level)
    {
        var old = _level;
        _level = level;
        Notify(owner, old, level);
    }

    /// <summary>Tells the listeners in both directions: a save is a moment at which they may look again.</summary>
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
