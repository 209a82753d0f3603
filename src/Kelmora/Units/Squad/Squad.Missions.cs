using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Menus;
using Kelmora.Missions;

namespace Kelmora.Units;

// The mission that the squad is on, and the way home.
public partial class Squad
{
    /// <summary>So near to what a mission points at there is no way left to walk.</summary>
    private const float AtGoal = 4;

    // How far from where it began a search goes on.
    private const float SearchRange = 150;

    // How far beyond the reach of turrets and plants they stop. What is to be clicked is in the picture from there.
    private const float OutOfReach = 2;

    // No turret shoots farther than this.
    private const int FarthestReach = 50;

    private TimedEvent<TaskMission> _missionTask;

    public TaskMission? MissionTask => _missionTask.Value;
    public MissionInstanceV2? Mission => MissionTask?.Mission;

    /// <summary>Where they walk for a mission that points nowhere yet, or drive for any.</summary>
    public Vector3? MissionWay
    {
        get
        {
            var isDriving = Vehicle is not null;
            foreach (var task in _tasks)
                if (task is TaskApproach approach)
                    return approach.GetWay(isDriving);
                else if (isDriving && task is TaskMission { Mission: var mission })
                    return mission.Position;
                else if (isDriving && task is TaskReturnToBase { Segment: var home })
                    return home.Position;
            return null;
        }
    }

    /// <summary>They go where something is left to the player.</summary>
    public bool IsApproachingMission => _tasks is [TaskApproach, ..];

    /// <summary>They are on their way, or at it, and not at the wheel.</summary>
    public bool IsWalkingForMission => Vehicle is null && (MissionTask?.GetIsTasked() == true || IsApproachingMission);

    /// <summary>They stand before what the player is to press for their mission, and nothing else is to be done there.</summary>
    public bool GetIsAtGoalOf(MissionInstanceV2 mission) => Vehicle is null && _tasks.Count == 0 && FindGoalHere(mission) is not null;

    /// <summary>
    /// Takes up a mission or drops the present one. Forced, the soldiers set out at once, also from inside a beacon. Whoever
    /// drives stays in the car and is shown the way.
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
        var task = mission is null ? null : new TaskMission(this, mission);
        if (task is not null)
            _missionTask.Set(task);
        var isDriving = Vehicle is not null;
        // A mission that is over takes nothing away that the player has ordered himself.
        if (task is not null || forceChange)
            ClearWays();
        if (task is null)
            return null;
        SetOut(task, forceChange);
        if (forceChange && !isDriving)
        {
            SetGarrisoned(null);
            foreach (var soldier in _soldiers)
                soldier.SetTask(task.ResolveTask(soldier));
        }
        if (IsExploreMode)
            mission!.RegisterShowIndicators(true);
        mission!.RegisterParticipant(this, true);
        mission.BeginForSquad();
        return task;
    }

    /// <summary>Goes on with the mission. Where that is left to the player, they walk to what it points at, and wait for his word.</summary>
    public void ResumeMission()
    {
        if (MissionTask is not { Mission: var mission } task || TellIfAtBase(mission))
            return;
        // Of a mission that they run by themselves, too, some steps are the player's.
        if (!mission.Mission.AutoAIRun || !task.GetIsMovingToMission() && task.GetIsManualMode())
        {
            Approach(mission);
            return;
        }
        task.ForceResumeTask();
    }

    /// <summary>The player sends them to what a mission points at: from then on they are on it.</summary>
    public void TakeUp(MissionInstanceV2 mission)
    {
        if (!ReferenceEquals(mission, Mission) && !mission.GetIsComplete() && mission.Mission.NeedsSquad)
            TurnTo(mission);
    }

    /// <summary>The player chooses what they are on. What they leave for it waits in the list.</summary>
    public void TurnTo(MissionInstanceV2 mission)
    {
        if (Mission is { Mission: { IsForcedMission: false, Display: var display }, State: < MissionInstanceV2.MissionStates.TasksComplete } left)
            Game.Instance?.PlayUI?.ShowNotice(display.Name, "Left for now. It stays in the list.", display.Icon, isTrue: () => !ReferenceEquals(left, Mission));
        // What needs no squad only comes in between.
        if (!mission.Mission.NeedsSquad && Mission?.Mission is { NeedsSquad: true, System: { } missions } own)
            missions.Interrupted = own;
        SetMission(mission, mission.Mission.AutoAIRun);
    }

    /// <summary>Sends the squad to where a mission points.</summary>
    public void WalkFor(MissionInstanceV2 mission)
    {
        TakeUp(mission);
        if (ReferenceEquals(mission, Mission))
            ResumeMission();
        else if (!TellIfAtBase(mission))
            Approach(mission);
    }

    /// <summary>Lets the player's thumbs steer the squad.</summary>
    public void SetTwinStickMode() => Order(TaskTwinStick.Instance);

    /// <summary>Sends the squad to the nearest base that is lit.</summary>
    public void ReturnToBase()
    {
        if (World?.BaseSegmentSystem?.GetNearestSegment(Position) is { } segment)
            SetOut(new TaskReturnToBase(segment));
    }

    private void Approach(MissionInstanceV2 mission)
    {
        var isHere = mission.FindGoal() is null && IsSearching(mission);
        if (!TellIfThere(mission) || isHere && Vehicle is null)
            SetOut(new TaskApproach(mission, isHere ? Position : mission.Position));
    }

    /// <summary>Says where a mission is done, if that is in a base: nobody walks anywhere for it.</summary>
    private bool TellIfAtBase(MissionInstanceV2 mission)
    {
        if (mission.Mission.DoneAt is not { } home)
            return false;
        if (Leader is { } hero)
            Game.Instance?.PlayUI?.ShowRefusal($"{UIMissionSquad.GetNextTask(mission)}. That is done at {home.Configuration.Name}.", hero.Transform);
        return true;
    }

    /// <summary>Says what the player does here, if they have come as near as anybody leads them.</summary>
    private bool TellIfThere(MissionInstanceV2 mission)
    {
        if (mission.State < MissionInstanceV2.MissionStates.TasksComplete && mission.FindGoal() is null && !IsStillTold(mission)
            && (IsSearching(mission) || Vector2.Distance(mission.Position.XZ(), Position.XZ()) < AtGoal))
            Game.Instance?.PlayUI?.ShowToolAlert(UIMissionSquad.GetNextTask(mission), Position);
        else if (Vehicle is not null)
            return false;
        else if (FindGoalHere(mission) is { } goal)
            Game.Instance?.PlayUI?.ShowToolAlert("Here it is. Press it, and they see to it.", goal);
        else if (Leader is { IsDead: false } hero && IsUnderTurrets(mission.Position) && IsAtEndOfWay(mission.Position))
            Game.Instance?.PlayUI?.ShowRefusal("Turrets shoot from there. Click one, and the squad shoots back.", hero.Transform);
        else
            return false;
        return true;
    }

    /// <summary>
    /// Whether a mission that has begun goes on around here. What it does not point at is found by its words: nobody walks back to its start.
    /// </summary>
    private bool IsSearching(MissionInstanceV2 mission) => mission.FindNextTask() > 0 && Vector2.Distance(mission.Position.XZ(), Position.XZ()) < SearchRange;

    /// <summary>Whether somebody still says what a mission is about: only after that it may point somewhere.</summary>
    private static bool IsStillTold(MissionInstanceV2 mission) => mission.FindGoal() is null && Game.Instance?.PlayUI is { IsSomebodySpeaking: true };

    /// <summary>The place of what the mission wants to be used, if that is right here.</summary>
    private Vector3? FindGoalHere(MissionInstanceV2 mission) =>
        mission.FindGoal() is { } goal && mission.CountSleepersLeft() == 0 && !IsUnderTurrets(goal) && IsAtEndOfWay(goal) ? goal : null;

    private bool IsUnderTurrets(Vector3 place) => World?.GetBaseSegment(place) is { IsHostile: true } && FindEndOfWay(place, Position) != place;

    private bool IsAtEndOfWay(Vector3 goal) => Vector2.Distance(FindEndOfWay(goal, Position).XZ(), Position.XZ()) < AtGoal;

    /// <summary>Where the way to a goal ends: nobody is led to what shoots at him, or stings. They stop where the player sees it; the rest is his.</summary>
    private Vector3 FindEndOfWay(Vector3 goal, Vector3 from)
    {
        var back = ((from - goal) with { Y = 0 }).Unit();
        for (var i = 0; i < FarthestReach && World?.BaseSegmentSystem?.GetIsDangerous(goal, OutOfReach) == true; i++)
            goal += back;
        return goal;
    }

    /// <summary>Sends the squad on its way. Whoever sits in a car is shown the way instead.</summary>
    private void SetOut(Task task, bool cancelExisting = true)
    {
        if (Vehicle is not { } vehicle)
        {
            AppendTask(task, cancelExisting, playEffects: true);
            return;
        }
        ClearWays();
        task.Uncancel();
        _tasks.Add(task);
        Game.Instance?.PlayUI?.ShowToolAlert("Drive along the trail. Exit lets you out.", vehicle.Transform, isBelow: true);
    }

    /// <summary>Cancels every order, but for the one that keeps them in their car.</summary>
    private void ClearWays()
    {
        if (Vehicle is null)
            ClearTasks();
        else
            _tasks.RemoveAll(static task => task is TaskMission or TaskApproach or TaskReturnToBase);
    }
}
