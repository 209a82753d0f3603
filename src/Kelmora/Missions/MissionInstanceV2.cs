using Kelmora.Units;

namespace Kelmora.Missions;

/// <summary>A mission that runs.</summary>
[StandIn]
public class MissionInstanceV2(MissionV2 mission)
{
    public enum MissionStates
    {
        None = 0,
        Condition = 1,
        Area = 2,
        Prewarm = 3,
        Active = 4,
        TasksComplete = 5,
        Complete = 6,
        CompleteEnded = 7,
    }

    /// <summary>What the squad does for it.</summary>
    public enum Statuses
    {
        None = 0,
        WalkingTo = 1,
        AutoActive = 2,
        Manual = 3,
        Returning = 4,
        Complete = 5,
    }

    public MissionV2 Mission { get; } = mission;
    public virtual Squad? ActiveSquad => null;
    public virtual bool IsAlerting => false;
    public virtual Statuses GetStatus() => Statuses.None;

    public virtual MissionStates State { get; protected set; }

    public virtual bool GetIsComplete() => State is MissionStates.Complete or MissionStates.CompleteEnded;

    /// <summary>What the squad may do for it, the latest last.</summary>
    public virtual IReadOnlyList<Task> GetTaskOverrides() => [];

    public virtual void RegisterParticipant(Squad squad, bool enable) { }
    public virtual void RegisterShowIndicators(bool enable) { }
    public virtual void ForceActivateMission() { }
    public virtual void ForceReactivateMission() { }
}
