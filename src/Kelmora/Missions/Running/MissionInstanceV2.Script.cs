using Kelmora.ScriptingV2;

namespace Kelmora.Missions;

// Its script, compiled anew for each run of it, because what it names may be other things by now.
public partial class MissionInstanceV2
{
    private const string SelfName = "Mission";

    private Execution? _execution;

    public bool HasScript => _execution is not null;

    /// <summary>Where the hero stood when his squad dropped it; none while somebody is on it.</summary>
    public Vector3? GivenUpAt { get; private set; }

    /// <summary>Starts the script from its beginning.</summary>
    public virtual void ForceReactivateMission()
    {
        if (!GetIsExecuting())
            return;
        SetIsExecuting(false);
        // Complete, and without a script, it may be over by now.
        if (GetIsExecuting())
            SetIsExecuting(true);
    }

    /// <summary>
    /// The squad has dropped it: what the script says, counts and calls ends with that, and it begins anew as one that nobody took up.
    /// One that leads by the hand goes on doing so, and one with nothing left to do says its last words and pays.
    /// </summary>
    public void GiveUp()
    {
        if (ParticipantCount > 0 || !GetIsExecuting() || GetIsComplete() || State == MissionStates.TasksComplete || Mission.IsForcedMission)
            return;
        GivenUpAt = World?.Soldier?.Position;
        ForceReactivateMission();
    }

    /// <summary>Takes the script on. Called once a frame.</summary>
    public void Step()
    {
        if (_execution is not { } execution || execution.Update() != EvaluationStates.Finished)
            return;
        // A word of the script may have started it anew, or ended the mission.
        if (!ReferenceEquals(execution, _execution) || System is not null && !ReferenceEquals(System.GetMissionInstance(InstanceIndex), this))
            return;
        if (GetIsComplete() || (Mission.CompileFlags & MissionCompiler.CompileFlags.HasMissionComplete) == 0)
            SetMissionState(MissionStates.CompleteEnded);
    }

    internal void SetIsExecuting(bool enable)
    {
        if (!enable)
        {
            if (_execution is not { } ending)
                return;
            _execution = null;
            ending.ForceEnd();
            System?.NotifyMissionMightBeFinished(this);
            return;
        }
        if (_execution is not null || GetIsComplete() || Mission.Routine.RequireAsset() is not { } text)
            return;
        if (MissionCompiler.CompileRoutine(text, this, Mission.Routine.ToString()) is not { } routine)
            return;
        RememberLines(text);
        var execution = _execution = new Execution(routine, this);
        execution.SetExternVariable(SelfName, this);
        execution.Update();
    }
}
