using Kelmora.Foundation;

namespace Kelmora.Missions;

/// <summary>Holds the state of an <see cref="IActivatable"/> and tells its listeners of changes.</summary>
public struct ActivatableComponent
{
    private List<IActivatableListener>? _listeners;

    /// <summary>The thing whose changes the listeners are told of.</summary>
    public IActivatable? Owner { get; private set; }

    public bool IsActivated { get; private set; }

    public void Initialise(IActivatable owner) => Owner = owner;

    /// <summary>Changes the state. False when the thing was in that state already.</summary>
    public bool SetActivated(bool activated, bool isUserAction)
    {
        if (IsActivated == activated)
            return false;
        IsActivated = activated;
        Tell(activated, isUserAction);
        return true;
    }

    public void RegisterListener(IActivatableListener listener, bool enable) => (_listeners ??= []).AddRemove(listener, enable);

    /// <summary>Writes the state into a bit, and moves the index on to the next one.</summary>
    public readonly void AppendState(ref uint value, ref int bitIndex)
    {
        if (IsActivated)
            value |= 1u << (bitIndex & 31);
        bitIndex++;
    }

    /// <summary>Reads the state from a bit of a save, and moves the index on. True when that was a change.</summary>
    public bool ReadState(uint value, ref int bitIndex) => SetActivated((value >> (bitIndex++ & 31) & 1) != 0, isUserAction: false);

    public void Serialize(JBScope scope)
    {
        var activated = IsActivated;
        if (scope.CanReadOrWrite() && scope.Serialize(ref activated))
            SetActivated(activated, isUserAction: false);
    }

    private readonly void Tell(bool activated, bool isUserAction)
    {
        if (Owner is not { } owner)
            return;
        if (_listeners is not null)
        {
            WatcherList.Tell(_listeners, owner, static (listener, source) => listener.NotifyActivated(source));
            WatcherList.Tell(_listeners, (owner, activated), static (listener, change) => listener.NotifyActivatedChanged(change.owner, change.activated));
        }
        (owner as IActivatableCallbacks)?.NotifyActivatedChanged(activated, isUserAction);
    }
}
