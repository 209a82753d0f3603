using Kelmora.WorldLogic;

namespace Kelmora.Missions;

// The states of a mission, from waiting to done.
public partial class MissionInstanceV2
{
    private int _missionStateRef;

    public virtual MissionStates State => _missionState.State.Value;

    /// <summary>Seconds since the mission came to its present state.</summary>
    public float TimeSinceState => _missionState.State.TimeSinceEvent;

    public virtual bool GetIsComplete() => GetIsComplete(State);
    public bool GetIsActive() => GetIsActive(State);
    public bool GetIsExecuting() => GetIsExecuting(State);

    /// <summary>Begins the mission wherever the squad is.</summary>
    public virtual void ForceActivateMission()
    {
        if (State <= MissionStates.Prewarm)
            SetMissionState(MissionStates.Active);
    }

    public void EndMission() => SetMissionState(MissionStates.None);
    public void ForceCompleteMission() => SetMissionState(MissionStates.CompleteEnded);
    public void SetIsPrewarm(bool enable) => SetMissionState(enable ? MissionStates.Prewarm : MissionStates.Active);

    /// <summary>
    /// Asks for a state. It may become another one: a wait is left out when its condition holds, and a complete mission stays complete.
    /// </summary>
    private void SetMissionState(MissionStates state)
    {
        var old = State;
        state = Resolve(state, old);
        if (state == old)
            return;

        _missionStateRef++;
        var wasActive = GetIsActive(old);
        if (old == MissionStates.Condition)
            Mission.ActivationCondition?.RegisterOnValueChanged(this, false);
        if (old == MissionStates.Area && Mission.ActivationArea is { } left)
            World?.PolyHit?.RegisterItem(left, this, false);
        _missionState.State.Set(state);
        if (state == MissionStates.Area && Mission.ActivationArea is { } area)
            World?.PolyHit?.RegisterItem(area, this, true);
        if (state == MissionStates.Condition)
            Mission.ActivationCondition?.RegisterOnValueChanged(this, true);
        if (GetIsExecuting(state))
            SetIsExecuting(true);
        else if (GetIsComplete(state))
            SetIsExecuting(false);
        _missionStateRef--;
        // Told once, for the last state: the script may have changed it several times.
        if (_missionStateRef == 0 && GetIsActive() != wasActive)
            System?.NotifyMissionActivated(this, !wasActive);
    }

    private MissionStates Resolve(MissionStates state, MissionStates current)
    {
        if (GetIsComplete(current))
            return state > current || state <= MissionStates.None ? state : current;
        if (state == MissionStates.Area || state == MissionStates.Condition && Mission.ActivationCondition.IsMet(World))
            state = Mission.ActivationArea.IsAlive() ? MissionStates.Area : MissionStates.Active;
        if (GetIsActive(state))
            state = _missionState.CompleteTasks >= _taskStates.Length ? MissionStates.TasksComplete : MissionStates.Active;
        return state;
    }

    private bool GetIsExecuting(MissionStates state) =>
        state is MissionStates.Prewarm or MissionStates.Active or MissionStates.TasksComplete or MissionStates.Complete
        || state == MissionStates.Area && (Mission.CompileFlags & MissionCompiler.CompileFlags.HasAwaitEnterArea) != 0;

    private static bool GetIsActive(MissionStates state) => state is MissionStates.Active or MissionStates.TasksComplete;
    private static bool GetIsComplete(MissionStates state) => state is MissionStates.Complete or MissionStates.CompleteEnded;
}
