using Kelmora.Foundation;

namespace Kelmora.Missions;

public partial class MissionInstanceV2
{
    /// <summary>How far a mission is, in this order.</summary>
    public enum MissionStates
    {
        None = 0,

        /// <summary>The mission waits for its condition.</summary>
        Condition = 1,

        /// <summary>The mission waits for the squad.</summary>
        Area = 2,

        /// <summary>The script runs before the squad is there.</summary>
        Prewarm = 3,

        Active = 4,
        TasksComplete = 5,
        Complete = 6,

        /// <summary>Only the reward is left to be fetched.</summary>
        CompleteEnded = 7,
    }

    [Flags]
    public enum MissionFlags
    {
        None = 0,
        ShowIndicators = 1,

        /// <summary>The marks of the mission ask for attention.</summary>
        NotifyIndicators = 2,

        /// <summary>The mission is not listed before those on which it depends are complete.</summary>
        WatchDependencies = 4,
    }

    /// <summary>What the squad does for a mission.</summary>
    public enum Statuses
    {
        None = 0,
        WalkingTo = 1,
        AutoActive = 2,
        Manual = 3,
        Returning = 4,
        Complete = 5,
    }

    public struct TaskState
    {
        /// <summary>How many callers say that the task is done.</summary>
        public int CompleteRef;
    }

    public struct MissionState
    {
        public int CompleteTasks;
        public int CompleteRef;
        public int ShowIndicatorsRef;
        public int ShowAlertRef;
        public TimedEvent<MissionStates> State;
        public TimedEvent<MissionFlags> Flags;

        public readonly bool ShowIndicators => ShowIndicatorsRef > 0;
        public readonly bool ShowAlert => ShowAlertRef > 0;
    }
}
