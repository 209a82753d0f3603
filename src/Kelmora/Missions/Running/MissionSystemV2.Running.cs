namespace Kelmora.Missions;

// Begins and ends missions. Scripts may do both while they run.
public partial class MissionSystemV2
{
    private readonly List<MissionV2> _beginning = [];
    private bool _isAskedToUpdate;
    private bool _isUnloading;

    public virtual void BeginStartingMissions()
    {
        _isUnloading = false;
        UpdateMissionDependencies();
    }

    /// <summary>Ends all missions. Their scripts take back what they did.</summary>
    public virtual void BeginUnload()
    {
        _isUnloading = true;
        for (var i = 0; i < _instances.Count; i++)
            EndMission(_instances[i]);
    }

    /// <summary>Begins all missions that may begin by themselves now.</summary>
    public void UpdateMissionDependencies()
    {
        if (World is null || _isUnloading)
            return;
        foreach (var mission in _missions)
        {
            if (!mission.IsAlive() || !mission.AutoActivate || GetIsMissionActive(mission) || GetIsMissionComplete(mission)
                || !HasTurretFor(mission))
                continue;
            var isSatisfied = GetIsMissionDependenciesSatisfied(mission);
            if (!isSatisfied && mission.DependencyUsage != MissionV2.DependencyUsages.BlockShowInMenu)
                continue;
            if (_beginning.Contains(mission))
            {
                // The mission failed in its first step. If it were tried again at once, it would do so for ever.
                _isAskedToUpdate = true;
                continue;
            }
            var index = BeginMission(mission, MissionInstanceV2.MissionStates.Condition);
            GetMissionInstance(index)?.SetDependenciesSatisfied(isSatisfied);
        }
    }

    /// <summary>Begins a mission. Returns its index among the running ones, or -1.</summary>
    public virtual int BeginMission(MissionV2? mission, MissionInstanceV2.MissionStates state)
    {
        if (mission is null)
            return -1;
        if (!_unusedIds.TryPop(out var index))
        {
            index = _instances.Count;
            _instances.Add(null);
        }
        var instance = _instances[index] = mission.CreateInstance();
        _beginning.Add(mission);
        try { instance.Initialise(index, state); }
        finally { _beginning.Remove(mission); }
        // The first step of the script may have ended the mission.
        if (!ReferenceEquals(GetMissionInstance(index), instance))
            return -1;
        RegisterMission(instance, true);
        return index;
    }

    public void EndMission(int index) => EndMission(GetMissionInstance(index));

    public void EndMission(MissionInstanceV2? instance)
    {
        if (instance is null || !ReferenceEquals(GetMissionInstance(instance.InstanceIndex), instance))
            return;
        var index = instance.InstanceIndex;
        _instances[index] = null;
        RegisterMission(instance, false);
        instance.SetIsExecuting(false);
        instance.EndMission();
        instance.SetDependenciesSatisfied(true);
        if (!_isUnloading)
            instance.Mission.Forget();
        // Freed last: while the script ends, it must not find another mission under this index.
        _unusedIds.Push(index);
    }

    private void RegisterMission(MissionInstanceV2 instance, bool enable)
    {
        Tell(_onMissionRegistered, instance, enable);
        instance.Mission.RegisterInstance(instance, enable);
        UpdateNotifying();
    }
}
