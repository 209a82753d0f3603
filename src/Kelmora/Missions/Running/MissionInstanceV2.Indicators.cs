using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Units;
using Kelmora.Zombies;

namespace Kelmora.Missions;

// The marks that lead the player to the mission.
public partial class MissionInstanceV2
{
    // While a character speaks, the script points to nothing. The mission then stays at this place.
    private Vector3? _lastGoal;

    public MissionFlags Flags => _missionState.Flags.Value;
    public bool IsShowingIndicators => GetHasFlag(MissionFlags.ShowIndicators);
    public bool IsNotifyingIndicators => GetHasFlag(MissionFlags.NotifyIndicators);

    /// <summary>The place that the script points to now; null for none.</summary>
    public Vector3? FindGoal()
    {
        for (var i = 0; i < _indicators.Count; i++)
            if (_indicators[i].Goal.TryGetWorldPosition() is { } goal)
                return goal;
        return null;
    }

    /// <summary>Whether the script points to something that can be pressed, and not to a person or a mere place.</summary>
    public bool CanGoalBePressed => _indicators.Exists(static mark => mark.Goal.Component is not (null or Transform or ENPCBase));

    /// <summary>Whether the squad shoots at what the script points to now, instead of walking up to it.</summary>
    public bool IsGoalShotAt
    {
        get
        {
            for (var i = 0; i < _indicators.Count; i++)
                if (_indicators[i].Goal.Component is ZSystem or EActivatableShootable)
                    return true;
            return false;
        }
    }

    /// <summary>Whether the script points to this target now.</summary>
    public bool GetIsPointingAt(GenericTarget target)
    {
        for (var i = 0; i < _indicators.Count; i++)
            if (_indicators[i].Goal == target)
                return true;
        return false;
    }

    /// <summary>How many of the sleepers are up that the script waits for now.</summary>
    public int CountSleepersLeft()
    {
        var count = 0;
        for (var i = 0; i < _indicators.Count; i++)
            count += _indicators[i].CountSleepers();
        return count;
    }

    /// <summary>The nearest sleeper within a range that the script waits for, also one without a target.</summary>
    public GenericTarget FindSleeper(Vector3 position, float range)
    {
        var nearest = GenericTarget.None;
        for (var i = 0; i < _indicators.Count; i++)
            if (_indicators[i].Target is { Component: ZSystem zombies, Context: IReadOnlyList<uint> ids })
                for (var k = 0; k < ids.Count; k++)
                    if (!zombies.IsDead(ids[k]) && Vector3.Distance(zombies.GetZombie(ids[k]).Position, position) is var distance && distance < range)
                        (nearest, range) = (GenericTarget.FromZombieId(zombies, ids[k]), distance);
        return nearest;
    }

    public bool GetHasFlag(MissionFlags flag) => (Flags & flag) != 0;

    /// <summary>True when the missions on which this one depends are complete.</summary>
    public bool GetHasSatisfiedDependencyTree() => !GetHasFlag(MissionFlags.WatchDependencies);

    public void SetDependenciesSatisfied(bool satisfied) => SetMissionFlag(MissionFlags.WatchDependencies, !satisfied);

    public void SetMissionFlag(MissionFlags flag, bool enable) => SetMissionFlags(enable ? Flags | flag : Flags & ~flag);

    public void SetMissionFlags(MissionFlags flags)
    {
        var changed = flags ^ Flags;
        if (changed == 0)
            return;
        _missionState.Flags.Set(flags);
        if ((changed & (MissionFlags.ShowIndicators | MissionFlags.NotifyIndicators)) != 0)
            foreach (var indicator in _indicators)
                indicator.RegisterSelf(IsShowingIndicators, IsNotifyingIndicators);
        if ((changed & MissionFlags.WatchDependencies) != 0)
            foreach (var dependency in Mission.Dependencies)
                dependency?.RegisterCompletionListener(this, GetHasFlag(MissionFlags.WatchDependencies));
    }

    /// <summary>Shows the marks while at least one caller wants to see them. Counted.</summary>
    public virtual void RegisterShowIndicators(bool enable)
    {
        _missionState.ShowIndicatorsRef += enable ? 1 : -1;
        SetMissionFlag(MissionFlags.ShowIndicators, _missionState.ShowIndicators);
    }

    public void RegisterIsAlerting(bool enable) => _missionState.ShowAlertRef += enable ? 1 : -1;

    /// <summary>Called when the script begins to point to something, and when it ends that.</summary>
    public void RegisterIndicator(TargetIndicator indicator, bool enable)
    {
        if (IsShowingIndicators)
            indicator.RegisterSelf(enable, IsNotifyingIndicators);
        _indicators.AddRemove(indicator, enable);
        _lastGoal = indicator.Goal.TryGetWorldPosition() ?? _lastGoal;
    }
}
