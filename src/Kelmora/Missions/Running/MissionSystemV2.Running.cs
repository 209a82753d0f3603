namespace Kelmora.Missions;

// Beginning and ending. Scripts do both from inside themselves.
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

    /// <summary>Every script ends, and takes back what it did.</summary>
    public virtual void BeginUnload()
    {
        _isUnloading = true;
        for (var i = 0; i < _instances.Count; i++)
            EndMission(_instances[i]);
    }

    /// <summary>Begins whatever may begin by itself now.</summary>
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
                // It failed in its first step. Tried again at once, it would do so for ever.
                _isAskedToUpdate = true;
                continue;
            }
            var index = BeginMission(mission, MissionInstanceV2.MissionStates.Condition);
            GetMissionInstance(index)?.SetDependenciesSatisfied(isSatisfied);
        }
    }

    /// <summary>Gives its place among the running ones, or -1.</summary>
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
        // Its first step may have ended it.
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
        // Only now: what its script did in ending must not find another mission in its place.
        _unusedIds.Push(index);
    }

    private void RegisterMission(MissionInstanceV2 instance, bool enable)
    {
        Tell(_onMissionRegistered, instance, enable);
        instance.Mission.RegisterInstance(instance, enable);
        UpdateNotifying();
    }
}
