using Kelmora.Foundation;

namespace Kelmora.Missions;

// A new listener is also told of the missions that are already there.
public partial class MissionSystemV2
{
    private readonly List<Action<MissionInstanceV2, bool>> _onMissionRegistered = [];
    private readonly List<Action<MissionInstanceV2, bool>> _onMissionActivated = [];
    private readonly List<Action<MissionInstanceV2>> _onMissionComplete = [];

    /// <summary>Raised when a mission begins or ends.</summary>
    public event Action<MissionInstanceV2, bool> OnMissionRegistered
    {
        add => _onMissionRegistered.Add(value);
        remove => _onMissionRegistered.Remove(value);
    }

    /// <summary>Raised when a mission becomes active, and when it no longer is.</summary>
    public event Action<MissionInstanceV2, bool> OnMissionActivated
    {
        add => _onMissionActivated.Add(value);
        remove => _onMissionActivated.Remove(value);
    }

    public event Action<MissionInstanceV2> OnMissionComplete
    {
        add => _onMissionComplete.Add(value);
        remove => _onMissionComplete.Remove(value);
    }

    public void RegisterOnMissionRegistered(Action<MissionInstanceV2, bool> callback, bool enable)
    {
        foreach (var instance in _instances.ToArray())
            if (instance is not null)
                callback(instance, enable);
        _onMissionRegistered.AddRemove(callback, enable);
    }

    public void RegisterOnMissionActivated(Action<MissionInstanceV2, bool> callback, bool enable)
    {
        foreach (var instance in _instances.ToArray())
            if (instance?.GetIsActive() == true)
                callback(instance, enable);
        _onMissionActivated.AddRemove(callback, enable);
    }

    public void RegisterOnMissionComplete(Action<MissionInstanceV2> callback, bool enable)
    {
        if (enable)
            foreach (var instance in _instances.ToArray())
                if (instance?.GetIsComplete() == true)
                    callback(instance);
        _onMissionComplete.AddRemove(callback, enable);
    }

    internal void NotifyMissionActivated(MissionInstanceV2 instance, bool isActive) => Tell(_onMissionActivated, instance, isActive);

    private static void Tell(List<Action<MissionInstanceV2, bool>> listeners, MissionInstanceV2 instance, bool enable) =>
        WatcherList.Tell(listeners, (instance, enable), static (listener, change) => listener(change.instance, change.enable));

    private static void Tell(List<Action<MissionInstanceV2>> listeners, MissionInstanceV2 instance) =>
        WatcherList.Tell(listeners, instance, static (listener, source) => listener(source));
}
