using Kelmora.ScriptingV2;
using Kelmora.WorldLogic;

namespace Kelmora.Missions;

// The script of a mission. It is compiled for each run, because its names may stand for other things by now.
public partial class MissionInstanceV2 : IScriptOwner
{
    private const string SelfName = "Mission";

    private Execution? _execution;

    // A bit for each task that was done before the script began anew, until the script comes to that task again.
    private uint _tasksAhead;

    /// <summary>True when the player has read a line of the mission since the game was started.</summary>
    private bool _isTold;

    public bool HasScript => _execution is not null;

    /// <summary>
    /// True while the squad is on another mission, or on none. Meanwhile this one says nothing and wakes no sleepers, and its marks stay.
    /// Once its tasks are done it goes on all the same, so that the player is paid.
    /// </summary>
    public bool IsUnattended => Mission.NeedsSquad && ParticipantCount == 0 && State < MissionStates.TasksComplete;

    /// <summary>
    /// True while a script that began anew has yet to pass the tasks that are done already. Until then no character speaks, no sleeper
    /// rises, and the squad need not be anywhere.
    /// </summary>
    public bool IsPassing => _tasksAhead != 0;

    public bool IsPast(string moment) => IsPassing || Mission.Past.Contains(moment);

    public void MarkRead(string line)
    {
        _isTold = true;
        Mission.Past.Add(line);
    }

    /// <summary>Starts the script from its beginning, if it runs.</summary>
    public virtual void ForceReactivateMission()
    {
        if (!GetIsExecuting())
            return;
        SetIsExecuting(false);
        // A complete mission may have ended here, as it has no script any more.
        if (GetIsExecuting())
            SetIsExecuting(true);
    }

    /// <summary>
    /// Called when a squad takes up the mission. The script begins anew, unless the player has read a line of it: then it goes on where it
    /// is.
    /// </summary>
    public void BeginForSquad()
    {
        if (_isTold)
            return;
        // If lines were read in an earlier session, the script begins once more for the player who comes back.
        _isTold = Mission.Past.Count > 0;
        ForceReactivateMission();
        // The mission may be taken up by a press on the very thing for which the script waits.
        Step();
    }

    /// <summary>Advances the script. Called once a frame.</summary>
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
            _lastGoal = null;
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
