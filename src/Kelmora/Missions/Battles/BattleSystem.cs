using Kelmora.Bases;

namespace Kelmora.Missions;

/// <summary>Runs the wave battles.</summary>
[StandIn]
public class BattleSystem : SystemBase
{
    public enum Results
    {
        None = 0,
        Starting = 1,
        InProgress = 2,
        Completed = 3,
        Success = 4,
        Failure = 5,
    }

    /// <summary>The last or present battle of one base.</summary>
    public class Instance
    {
        public virtual BaseSegment? Segment => null;
        public virtual Results Result => Results.None;
        public virtual float TimeSinceResult => float.MaxValue;
    }

    public event Action<Instance>? OnBattleBegin;
    public event Action<Instance>? OnBattleComplete;

    protected void Tell(Instance battle, bool begins) => (begins ? OnBattleBegin : OnBattleComplete)?.Invoke(battle);

    public virtual int CountBattlesWithNoResult() => 0;
    public virtual Instance? GetBattleInstance(BaseSegment segment) => null;

    /// <summary>The index of the next wave.</summary>
    public virtual int GetUnlockedLevel(BaseSegment segment) => segment.Level;
}
