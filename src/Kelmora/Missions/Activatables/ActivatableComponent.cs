using Kelmora.Foundation;

namespace Kelmora.Missions;

/// <summary>Holds the state of an <see cref="IActivatable"/> and tells who follows it.</summary>
public struct ActivatableComponent
{
    private List<IActivatableListener>? _listeners;

    /// <summary>Whom the listeners hear of.</summary>
    public IActivatable? Owner { get; private set; }

    public bool IsActivated { get; private set; }

    public void Initialise(IActivatable owner) => Owner = owner;

    /// <summary>Whether that was a change.</summary>
    public bool SetActivated(bool activated, bool isUserAction)
    {
        if (IsActivated == activated)
            return false;
        IsActivated = activated;
        if (Owner is not { } owner)
            return true;
        if (_listeners is not null)
        {
            WatcherList.Tell(_listeners, owner, static (listener, source) => listener.NotifyActivated(source));
            WatcherList.Tell(_listeners, (owner, activated), static (listener, change) => listener.NotifyActivatedChanged(change.owner, change.activated));
        }
        (owner as IActivatableCallbacks)?.NotifyActivatedChanged(activated, isUserAction);
        return true;
    }

    public void RegisterListener(IActivatableListener listener, bool enable) => (_listeners ??= []).AddRemove(listener, enable);
}
