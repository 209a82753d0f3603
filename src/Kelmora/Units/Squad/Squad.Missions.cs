using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Menus;
using Kelmora.Missions;

namespace Kelmora.Units;

// The mission that the squad is on, and the way home.
public partial class Squad
{
    /// <summary>Within this distance of what a mission points at, in metres, the squad has arrived.</summary>
    private const float AtGoal = 4;

    // Within this distance of a mission's place, in metres, the squad goes on with a search.
    private const float SearchRange = 150;

    // How far beyond the reach of turrets and plants the squad stops, in metres. From there the player sees what he has to click.
    private const float OutOfReach = 2;

    // No turret shoots farther than this, in metres.
    private const int FarthestReach = 50;

    private TimedEvent<TaskMission> _missionTask;

    public TaskMission? MissionTask => _missionTask.Value;
    public MissionInstanceV2? Mission => MissionTask?.Mission;

    /// <summary>
    /// The place to which the player is shown a way: that of a mission without a mark of its own, or any goal while the squad drives. Null
    /// for none.
    /// </summary>
    public Vector3? MissionWay
    {
        get
        {
            var isDriving = Vehicle is not null;
            foreach (var task in _tasks)
                if (task is TaskApproach approach)
                    return isDriving ? FindDrive(approach.Mission) : approach.Way;
                else if (isDriving && task is TaskMission { Mission: var mission })
                    return FindDrive(mission);
                else if (isDriving && task is TaskReturnToBase { Segment: var home })
                    return home.Position;
            return null;
        }
    }

    /// <summary>True while the squad walks to a place where the rest is left to the player.</summary>
    public bool IsApproachingMission => _tasks is [TaskApproach, ..];

    /// <summary>True while the squad is on foot and on its way to its mission, or at it.</summary>
    public bool IsWalkingForMission => Vehicle is null && (MissionTask?.GetIsTasked() == true || IsApproachingMission);

    /// <summary>
    /// True when the squad stands idle before the thing that the player has to click for the mission, with no sleepers left there.
    /// </summary>
    public bool GetIsAtGoalOf(MissionInstanceV2 mission) => Vehicle is null && IsIdle && FindGoalHere(mission) is not null;

    /// <summary>
    /// Takes up a mission, or drops the present one. Forced, the soldiers set out at once, also from inside a beacon. A squad in a
    /// vehicle stays there and is shown the way.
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
        // When a mission ends, the orders that the player gave himself remain.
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

    /// <summary>
    /// Goes on with the mission. If the next step is left to the player, the squad walks to what the mission points at and waits there.
    /// </summary>
    public void ResumeMission()
    {
        if (MissionTask is not { Mission: var mission } task || TellIfAtBase(mission))
            return;
        // Even a mission that the squad carries out by itself has steps that the player does.
        if (!mission.Mission.AutoAIRun || !task.GetIsMovingToMission() && task.GetIsManualMode())
        {
            Approach(mission);
            return;
        }
        task.ForceResumeTask();
    }

    /// <summary>Makes this the squad's mission, unless it is done or needs no squad.</summary>
    public void TakeUp(MissionInstanceV2 mission)
    {
        if (!ReferenceEquals(mission, Mission) && !mission.GetIsComplete() && mission.Mission.NeedsSquad)
            TurnTo(mission);
    }

    /// <summary>Makes this the squad's mission, because the player has chosen it. The one that it replaces waits in the list.</summary>
    public void TurnTo(MissionInstanceV2 mission)
    {
        var left = Mission is { Mission.IsForcedMission: false, State: < MissionInstanceV2.MissionStates.TasksComplete } ? Mission : null;
        // A mission that needs no squad only interrupts the squad's own, which is remembered.
        if (!mission.Mission.NeedsSquad && Mission?.Mission is { NeedsSquad: true, System: { } missions } own)
            missions.Interrupted = own;
        SetMission(mission, mission.Mission.AutoAIRun);
        // The notice comes last: it is dropped while the squad is on the mission that it names.
        if (left?.Mission.Display is { } display)
            Game.Instance?.PlayUI?.ShowNotice(display.Name, "Left for now. It stays in the list.", display.Icon, isTrue: () => !ReferenceEquals(left, Mission));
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

    /// <summary>
    /// Tells the player at which base the mission's next step is done, as the squad need not walk for it. False when it isn't done at a
    /// base.
    /// </summary>
    private bool TellIfAtBase(MissionInstanceV2 mission)
    {
        if (mission.Mission.DoneAt is not { } home)
            return false;
        if (Leader is { } hero)
            Game.Instance?.PlayUI?.ShowRefusal($"{UIMissionSquad.GetNextTask(mission)}. That is done at {home.Configuration.Name}.", hero.Transform);
        return true;
    }

    /// <summary>Tells the player what he has to do here, if the squad has come as near as it is led. False if it has not.</summary>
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
        {
            Game.Instance?.PlayUI?.ShowRefusal("Turrets shoot from there. Click one, and the squad shoots back.", hero.Transform);
            Game.Instance?.PlayUI?.PlayDispatcher?.ShowWithSquad(mission.Position);
        }
        else
            return false;
        return true;
    }

    /// <summary>
    /// Whether the squad is near the place of a mission that has already begun. While such a mission points at nothing, the squad stays
    /// where it is instead of walking back to the start.
    /// </summary>
    private bool IsSearching(MissionInstanceV2 mission) => mission.FindNextTask() > 0 && Vector2.Distance(mission.Position.XZ(), Position.XZ()) < SearchRange;

    /// <summary>The place to which a squad in a vehicle is led for a mission; null while the player has to search.</summary>
    private Vector3? FindDrive(MissionInstanceV2 mission) =>
        mission.FindGoal() is null && !IsStillTold(mission) && IsSearching(mission) ? null : mission.Position;

    /// <summary>Whether a character still explains the mission; only after that it may point somewhere.</summary>
    private static bool IsStillTold(MissionInstanceV2 mission) => mission.FindGoal() is null && Game.Instance?.PlayUI is { IsSomebodySpeaking: true };

    /// <summary>
    /// The place of what the player has to press for the mission, if the squad stands before it and it is safe; otherwise null.
    /// </summary>
    private Vector3? FindGoalHere(MissionInstanceV2 mission) =>
        mission.CanGoalBePressed && mission.FindGoal() is { } goal && mission.CountSleepersLeft() == 0 && !IsUnderTurrets(goal)
            && (IsAtEndOfWay(goal) || mission.IsGoalShotAt && Leader is { } hero && Vector2.Distance(goal.XZ(), Position.XZ()) < hero.AttackRange) ? goal : null;

    private bool IsUnderTurrets(Vector3 place) => World?.GetBaseSegment(place) is { IsHostile: true } && FindEndOfWay(place, Position) != place;

    private bool IsAtEndOfWay(Vector3 goal) => Vector2.Distance(FindEndOfWay(goal, Position).XZ(), Position.XZ()) < AtGoal;

    /// <summary>Where the way to a goal ends: outside the reach of turrets and plants, from where the player sees the goal.</summary>
    private Vector3 FindEndOfWay(Vector3 goal, Vector3 from)
    {
        var back = ((from - goal) with { Y = 0 }).Unit();
        for (var i = 0; i < FarthestReach && World?.BaseSegmentSystem?.GetIsDangerous(goal, OutOfReach) == true; i++)
            goal += back;
        return goal;
    }

    /// <summary>Sends the squad on its way. A squad in a vehicle is shown the way instead.</summary>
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

    /// <summary>Cancels every order, except the one that keeps the squad in its vehicle.</summary>
    private void ClearWays()
    {
        if (Vehicle is null)
            ClearTasks();
        else
            _tasks.RemoveAll(static task => task is TaskMission or TaskApproach or TaskReturnToBase);
    }
}
