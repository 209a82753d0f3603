using Kelmora.Engine.Devices;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Input;
using Kelmora.Missions;

namespace Kelmora.Units;

// The mission that the squad is on, and the way home.
public partial class Squad
{
    /// <summary>From what a mission points at: nearer than this there is no way left to walk.</summary>
    private const float AtGoal = 4;

    private TimedEvent<TaskMission> _missionTask;

    public TaskMission? MissionTask => _missionTask.Value;
    public MissionInstanceV2? Mission => MissionTask?.Mission;

    /// <summary>
    /// Takes up a mission or drops the present one. Forced, the soldiers set out at once, also from inside a beacon. Whoever
    /// drives stays in the car and is shown the way; he sets out once he is on foot.
    /// </summary>
    public TaskMission? SetMission(MissionInstanceV2? mission, bool forceChange)
    {
        var old = Mission;
        if (old is not null)
        {
            old.RegisterParticipant(this, false);
            if (IsExploreMode)
                old.RegisterShowIndicators(false);
        }
        var oldTask = MissionTask;
        _missionTask.Clear();
        oldTask?.Cancel();
        if (!ReferenceEquals(old, mission))
            old?.GiveUp();
        var task = mission is null ? null : new TaskMission(this, mission);
        if (task is not null)
            _missionTask.Set(task);
        var isDriving = Vehicle is not null;
        // A mission that is over takes nothing away that the player has ordered himself.
        if ((task is not null || forceChange) && !isDriving)
            ClearTasks();
        if (task is null)
            return null;
        if (isDriving)
        {
            _tasks.Add(task);
            TellDriver();
        }
        else
            AppendTask(task, forceChange, playEffects: true);
        if (forceChange && !isDriving)
        {
            SetGarrisoned(null);
            foreach (var soldier in _soldiers)
                soldier.SetTask(task.ResolveTask(soldier));
        }
        if (IsExploreMode)
            mission!.RegisterShowIndicators(true);
        mission!.RegisterParticipant(this, true);
        mission.ForceReactivateMission();
        return task;
    }

    /// <summary>On with the mission. Where that is left to the player, they walk to what it points at, and wait for his word.</summary>
    public void ResumeMission()
    {
        if (MissionTask is not { Mission: { Mission.AutoAIRun: var runsItself } mission } task)
            return;
        if (TellDriver())
            return;
        if (runsItself && task.GetIsTasked() && _soldiers is [var hero, ..])
            Game.Instance?.PlayUI?.ShowToolAlert("They are at it.", hero.Transform);
        if (runsItself)
            task.ForceResumeTask();
        else if (IsAtGoal(mission, Position, out var goal))
            TellArrived(goal);
        else
            AppendTask(new TaskApproach(mission), cancelExisting: true, playEffects: true);
    }

    /// <summary>Under the player's thumbs.</summary>
    public void SetTwinStickMode() => AppendTask(TaskTwinStick.Instance, cancelExisting: true, playEffects: true);

    /// <summary>To the nearest base that is lit.</summary>
    public void ReturnToBase()
    {
        if (World?.BaseSegmentSystem?.GetNearestSegment(Position) is { } segment)
            AppendTask(new TaskReturnToBase(segment), cancelExisting: true, playEffects: true);
    }

    /// <summary>There is something to be used right here.</summary>
    private static bool IsAtGoal(MissionInstanceV2 mission, Vector3 position, out Vector3 goal)
    {
        var found = mission.FindGoal();
        goal = found ?? default;
        return found is not null && mission.CountSleepersLeft() == 0 && Vector2.Distance(goal.XZ(), position.XZ()) < AtGoal;
    }

    /// <summary>Below the place: what is to be pressed stays in sight.</summary>
    private static void TellArrived(Vector3 goal)
    {
        if (CameraManager.FindMainCamera() is { } camera)
            Game.Instance?.PlayUI?.ShowToolAlert("Here it is. Press it, and they see to it.", camera.WorldToScreen(goal).AsVector2() - new Vector2(0, InputState.Screen.Height / 5));
    }

    /// <summary>Nobody walks off who sits in a car; false when nobody does.</summary>
    private bool TellDriver()
    {
        if (Vehicle is not { } vehicle)
            return false;
        Game.Instance?.PlayUI?.ShowToolAlert("Drive where the arrow points. Exit lets you out.", vehicle.Transform);
        return true;
    }
}
