using Kelmora.ScriptingV2;
using Kelmora.WorldLogic;

namespace Kelmora.Missions;

// Its script, compiled anew for each run of it, because what it names may be other things by now.
public partial class MissionInstanceV2 : IScriptOwner
{
    private const string SelfName = "Mission";

    private Execution? _execution;

    // A bit for each task that was done before the script began anew, until the script comes to it again.
    private uint _tasksAhead;

    /// <summary>Somebody has read a word of it since the game was started.</summary>
    private bool _isTold;

    public bool HasScript => _execution is not null;

    /// <summary>
    /// The squad is on something else, or on nothing: it says nothing, wakes nobody, and its flags stay, until somebody is on it.
    /// Its last words are said all the same: what is done is paid.
    /// </summary>
    public bool IsUnattended => Mission.NeedsSquad && ParticipantCount == 0 && State < MissionStates.TasksComplete;

    /// <summary>
    /// Its script has begun anew, and has yet to come to what is done already: until then nobody speaks or rises, and the squad need not be
    /// anywhere.
    /// </summary>
    public bool IsPassing => _tasksAhead != 0;

    public bool IsPast(string moment) => IsPassing || Mission.Past.Contains(moment);

    public void MarkRead(string line)
    {
        _isTold = true;
        Mission.Past.Add(line);
    }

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

    /// <summary>Whoever takes it up is told how it begins, and goes on where it stands if a word of it was read.</summary>
    public void BeginForSquad()
    {
        if (_isTold)
            return;
        // Read on another day, it begins once more, for whoever comes back.
        _isTold = Mission.Past.Count > 0;
        ForceReactivateMission();
        // It may be a press on what it waits for that takes it up.
        Step();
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
        _tasksAhead = Mission.TasksDone;
        var execution = _execution = new Execution(routine, this);
        execution.SetExternVariable(SelfName, this);
        execution.Update();
    }
}
