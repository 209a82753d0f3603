namespace Kelmora.Missions;

// A complete mission stays complete, and is paid once.
public partial class MissionSystemV2
{
    private readonly HashSet<MissionV2> _missionCompletes = new(ReferenceEqualityComparer.Instance);
    private readonly HashSet<MissionV2> _missionCollectable = new(ReferenceEqualityComparer.Instance);

    public int CompleteMissionCount => _missionCompletes.Count;

    public virtual bool GetIsMissionComplete(MissionV2 mission) => _missionCompletes.Contains(mission);
    public virtual bool GetHasClaimableMissions() => _missionCollectable.Count > 0;
    public bool GetMissionIsClaimable(MissionInstanceV2? instance) => instance is not null && _missionCollectable.Contains(instance.Mission);

    public bool GetMissionHasRewards(MissionInstanceV2 instance)
    {
        if (!instance.Mission.IsExploreMission)
            return false;
        var rewards = new List<MissionReward>();
        instance.Mission.GetRewards(rewards);
        return rewards.Count > 0;
    }

    /// <summary>Called when a mission says that it is complete, or takes that back.</summary>
    public void NotifyMissionComplete(MissionInstanceV2 instance, bool isComplete)
    {
        var hasRewards = GetMissionHasRewards(instance);
        if (!hasRewards)
            MarkMissionCollected(instance);
        if (!_missionCompletes.Add(instance.Mission))
            return;
        // Added before the listeners are told: a save that one of them makes has to hold both.
        if (hasRewards)
            _missionCollectable.Add(instance.Mission);
        instance.Mission.NotifyComplete(true);
        UpdateMissionDependencies();
        Log.Message($"Mission {instance.InstanceIndex} is complete");
        Tell(_onMissionComplete, instance);
        if (isComplete)
            NotifyMissionMightBeFinished(instance);
    }

    /// <summary>Marks a mission as complete; false when it was so already.</summary>
    public bool MarkMissionComplete(MissionV2 mission)
    {
        if (!_missionCompletes.Add(mission))
            return false;
        mission.NotifyComplete(true);
        UpdateMissionDependencies();
        return true;
    }

    /// <summary>Lets a mission be played again; false when it was not complete.</summary>
    public bool DeleteMissionComplete(MissionV2 mission)
    {
        if (!_missionCompletes.Remove(mission))
            return false;
        _missionCollectable.Remove(mission);
        UpdateMissionDependencies();
        return true;
    }

    /// <summary>Ends a mission when nothing is left to be done for it.</summary>
    public void NotifyMissionMightBeFinished(MissionInstanceV2 instance)
    {
        if (instance.GetIsComplete() && !instance.HasScript && !GetMissionIsClaimable(instance))
            EndMission(instance);
    }

    /// <summary>Pays what a mission owes. Called when the player takes it.</summary>
    public void ClaimMissionReward(MissionInstanceV2 instance)
    {
        if (instance.Mission.IsExploreMission && _missionCollectable.Remove(instance.Mission))
        {
            var rewards = new List<MissionReward>();
            instance.Mission.GetRewards(rewards);
            for (var i = 0; i < rewards.Count && World?.Play is { } play; i++)
                rewards[i].Deliver(play, i);
            Game.Instance?.SaveSoon();
            NotifyMissionMightBeFinished(instance);
        }
        MarkMissionCollected(instance);
    }

    public void MarkMissionCollected(MissionInstanceV2 instance)
    {
        if (_missionCollectable.Remove(instance.Mission))
            NotifyMissionMightBeFinished(instance);
    }
}
