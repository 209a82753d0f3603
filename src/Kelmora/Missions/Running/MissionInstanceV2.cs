using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Input;
using Kelmora.ScriptingV2;
using Kelmora.Units;
using Kelmora.WorldLogic;

namespace Kelmora.Missions;

/// <summary>
/// One run of a mission: its state, the tasks that are done, its script, and the squads that take part. Made by the mission, and
/// of no use once it has ended.
/// </summary>
public partial class MissionInstanceV2
    : IExecutionContext, UIToolTip.IToolTipTarget, WorldCondition.IListener, IHitPolygon, IEntityPosition, MissionV2.ICompletionListener,
    ITypedValueConverter<World>, ITypedValueConverter<Play>, ITypedValueConverter<UIPlay>, ITypedValueConverter<Squad>,
    ITypedValueConverter<CameraGame>, ITypedValueConverter<MissionSystemV2>
{
    private readonly TaskState[] _taskStates;
    private readonly List<Task> _taskOverrides = [];
    private readonly List<Squad> _squads = [];
    private readonly List<TargetIndicator> _indicators = [];
    private MissionState _missionState;

    public MissionInstanceV2(MissionSystemV2? system, MissionV2 mission)
    {
        System = system;
        Mission = mission;
        _taskStates = new TaskState[mission.TaskDisplays.Length];
    }

    /// <summary>Raised when a task is done, or is open again.</summary>
    public event Action<MissionTaskInstance, bool>? OnTaskCompleted;

    public MissionSystemV2? System { get; }
    public MissionV2 Mission { get; }

    /// <summary>The index among the running missions; -1 before it has one.</summary>
    public int InstanceIndex { get; private set; } = -1;

    public World? World => System?.World;
    public bool IsValid => Mission.IsAlive();

    public virtual Squad? ActiveSquad => _squads.Count > 0 ? _squads[0] : null;
    public int ParticipantCount => _squads.Count;

    /// <summary>True when the player should look at the mission.</summary>
    public virtual bool IsAlerting => _missionState.ShowAlert;

    /// <summary>The place that the script points to or has pointed to last, or else that of the mission itself.</summary>
    public virtual Vector3 Position => FindGoal() ?? _lastGoal ?? Mission.Transform.Position;

    public void Initialise(int index, MissionStates state)
    {
        InstanceIndex = index;
        RegisterShowIndicators(true);
        SetMissionState(state);
    }

    public bool GetIsTaskComplete(int task) => (uint)task < (uint)_taskStates.Length && _taskStates[task].CompleteRef > 0;

    /// <summary>The index of the first task that is not done; -1 when all are.</summary>
    public int FindNextTask() => Array.FindIndex(_taskStates, static state => state.CompleteRef <= 0);

    /// <summary>Marks a task as done, or takes that back. Counted: it is done while at least one caller says so.</summary>
    public void MarkTaskComplete(int task, bool enable)
    {
        if ((uint)task >= (uint)_taskStates.Length)
            return;
        var bit = 1u << task;
        _tasksAhead &= ~bit;
        ref var count = ref _taskStates[task].CompleteRef;
        var wasComplete = count > 0;
        count += enable ? 1 : -1;
        if (count > 0 == wasComplete)
            return;
        _missionState.CompleteTasks += enable ? 1 : -1;
        Mission.TasksDone = enable ? Mission.TasksDone | bit : Mission.TasksDone & ~bit;
        OnTaskCompleted?.Invoke(new(this, task), enable);
        SetMissionState(State);
    }

    /// <summary>Marks the mission as complete, or takes that back. Counted: it is complete while at least one caller says so.</summary>
    public void MarkMissionComplete(bool enable)
    {
        var wasComplete = _missionState.CompleteRef > 0;
        _missionState.CompleteRef += enable ? 1 : -1;
        if (_missionState.CompleteRef > 0 == wasComplete)
            return;
        SetMissionState(GetIsComplete() ? State : enable ? MissionStates.Complete : MissionStates.Active);
        System?.NotifyMissionComplete(this, enable);
    }

    public virtual void RegisterParticipant(Squad squad, bool enable)
    {
        _squads.AddRemove(squad, enable);
        Mission.WasTakenUp |= enable;
        System?.RegisterMissionParticipation(this, enable);
    }

    /// <summary>The orders that the mission offers the squad, the latest last.</summary>
    public virtual IReadOnlyList<Task> GetTaskOverrides() => _taskOverrides;

    /// <summary>Offers the squad an order, or takes that back.</summary>
    public void RegisterTaskOverride(Task task, bool enable) => _taskOverrides.AddRemove(task, enable);

    /// <summary>Where the squad has to go for the mission.</summary>
    public Vector3 GetPositionEstimate() => Mission.ActivationArea.IsAlive() ? Mission.ActivationArea.Transform.Position : Position;

    /// <summary>The seconds that the mission takes the squad, with the way there.</summary>
    public float GetDuration(Squad squad)
    {
        var speed = squad.GetSpeed() is > 0 and var own ? own : 1;
        return Vector3.Distance(squad.GetPosition(), GetPositionEstimate()) / speed + Mission.AverageDuration;
    }

    public virtual Statuses GetStatus()
    {
        if (ActiveSquad is not { } squad)
            return GetIsComplete() ? Statuses.Complete : Statuses.None;
        if (squad.MissionTask is not { } task || !ReferenceEquals(task.Mission, this))
            return Statuses.Manual;
        if (task.GetIsComplete())
            return Statuses.Returning;
        if (squad.IsApproachingMission)
            return Statuses.WalkingTo;
        if (!task.GetIsTasked())
            return Statuses.Manual;
        if (task.GetIsMovingToMission())
            return Statuses.WalkingTo;
        return task.GetIsManualMode() ? Statuses.Manual : Statuses.AutoActive;
    }

    public UIToolTip.ToolTipData GetToolTipData() => new(Mission.Display.Name, Mission.Display.Description, Mission.Display.Icon);

    /// <summary>The thing that a name stands for in the script.</summary>
    public object? ResolveReference(TextParser name, Type? type) => Mission.Variables?.GetValueAs(name, type);

    World? ITypedValueConverter<World>.GetValue() => World;
    Play? ITypedValueConverter<Play>.GetValue() => World?.Play;
    UIPlay? ITypedValueConverter<UIPlay>.GetValue() => Game.Instance?.PlayUI;
    Squad? ITypedValueConverter<Squad>.GetValue() => World?.Squad;
    CameraGame? ITypedValueConverter<CameraGame>.GetValue() => World?.Play?.Camera;
    MissionSystemV2? ITypedValueConverter<MissionSystemV2>.GetValue() => System;

    /// <summary>Called when the condition of the mission may hold now.</summary>
    void WorldCondition.IListener.NotifyValueChanged(WorldCondition condition)
    {
        if (condition.IsMet(World))
            SetMissionState(MissionStates.Area);
    }

    /// <summary>Called when a squad enters or leaves the area where the mission begins.</summary>
    void IHitPolygon.RegisterHit(Squad squad, bool enable)
    {
        if (enable && State == MissionStates.Area)
            SetMissionState(MissionStates.Active);
    }

    /// <summary>Called when one of the missions on which this one depends is complete.</summary>
    void MissionV2.ICompletionListener.NotifyComplete(bool isComplete)
    {
        if (System?.GetIsMissionDependenciesSatisfied(Mission) == true)
            SetDependenciesSatisfied(true);
    }
}
