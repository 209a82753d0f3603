using Kelmora.Foundation;

namespace Kelmora.Bases;

// The listeners of the base. A new listener is told of the present state at once, as a change from none; a leaving one, as a
// change to none.
public sealed partial class BaseSegment
{
    private List<IEntityOnPowered>? _onPowered;
    private List<IOnLevel>? _onLevel;
    private List<IOnLevel>? _onPoweredLevel;
    private List<IOnMode>? _onMode;

    public void RegisterOnPowered(IEntityOnPowered listener, bool enable)
    {
        (_onPowered ??= []).AddRemove(listener, enable);
        if (IsPowered)
            listener.NotifyPowered(this, enable);
    }

    public void RegisterOnLevel(IOnLevel listener, bool enable)
    {
        (_onLevel ??= []).AddRemove(listener, enable);
        if (Level >= 0)
            listener.NotifySegmentLevel(this, enable ? NoLevel : Level, enable ? Level : NoLevel);
    }

    /// <summary>Adds a listener that is told of levels only while the base is lit.</summary>
    public void RegisterOnPoweredLevel(IOnLevel listener, bool enable)
    {
        (_onPoweredLevel ??= []).AddRemove(listener, enable);
        if (IsPowered && Level >= 0)
            listener.NotifySegmentLevel(this, enable ? NoLevel : Level, enable ? Level : NoLevel);
    }

    public void RegisterOnMode(IOnMode listener, bool enable)
    {
        (_onMode ??= []).AddRemove(listener, enable);
        if (Mode != Modes.None)
            listener.NotifySegmentMode(this, enable ? Modes.None : Mode, enable ? Mode : Modes.None);
    }

    public void RegisterOnModeChanged(Action<BaseSegment, Modes, Modes> callback, bool enable)
    {
        if (!enable)
            OnModeChanged -= callback;
        if (Mode != Modes.None)
            callback(this, enable ? Modes.None : Mode, enable ? Mode : Modes.None);
        if (enable)
            OnModeChanged += callback;
    }

    public void RegisterOnLevelChanged(Action<BaseSegment, int, int> callback, bool enable)
    {
        if (!enable)
            OnLevelChanged -= callback;
        callback(this, enable ? NoLevel : Level, enable ? Level : NoLevel);
        if (enable)
            OnLevelChanged += callback;
    }

    private void TellLevel(List<IOnLevel>? listeners, int old, int level)
    {
        if (listeners is not null)
            WatcherList.Tell(listeners, (Source: this, old, level),
                static (listener, change) => listener.NotifySegmentLevel(change.Source, change.old, change.level));
    }

    /// <summary>Tells a list of entities of a change. Entities may be built, leave or be destroyed meanwhile.</summary>
    private static void Tell<T, TChange>(List<T> entities, TChange change, Action<T, TChange> tell) where T : MonoEntity
    {
        if (entities.Count > 0)
            WatcherList.Tell(entities, change, tell);
    }
}
