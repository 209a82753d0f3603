using Kelmora.Bases;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Menus;
using Kelmora.Missions;
using Kelmora.Tests.Game;
using Kelmora.Units;
using Kelmora.WorldLogic;

namespace Kelmora.Tests.Missions;

/// <summary>Plays the story like a player who does what he is told and nothing else.</summary>
internal sealed class StoryHand(AuthoredGame game)
{
    public static World World => AuthoredGame.Play.World!;
    public static MissionSystemV2 Missions => World.MissionSystemV2!;
    public static BaseSegment Shore => World.BaseSegmentSystem!.BaseSegments[0];

    /// <summary>The running mission and its first open task; empty texts when there is none.</summary>
    public static (string Mission, string Task) Goal
    {
        get
        {
            foreach (var instance in Missions.ActiveMissions)
                if (instance is not null && instance.GetIsActive())
                    for (var i = 0; i < instance.Mission.TaskDisplays.Length; i++)
                        if (!instance.GetIsTaskComplete(i))
                            return (instance.Mission.SceneObject.Name, instance.Mission.TaskDisplays[i].TaskId);
            return ("", "");
        }
    }

    /// <summary>Plays until a mission is done, and returns the seconds that it took.</summary>
    public double Complete(string mission, double atMost)
    {
        var begin = game.Time.Seconds;
        var wanted = Missions.FindMission(mission)!;
        while (!Missions.GetIsMissionComplete(wanted))
        {
            if (game.Time.Seconds - begin > atMost)
                throw new TimeoutException($"{mission} is not done after {atMost} s; it stands at {Goal}.");
            Act();
            game.Run(1, 20);
        }
        return game.Time.Seconds - begin;
    }

    /// <summary>Plays from the landing to a task of the first shift.</summary>
    public void PlayTo(string task)
    {
        Complete("landing", 90);
        Complete("beacon", 60);
        game.RunUntil(() =>
        {
            if (Goal != ("first-shift", task))
                Act();
            return Goal == ("first-shift", task);
        }, 300);
    }

    public static void Act()
    {
        Coordinator.DialogueUI?.EndDialogue();
        TakeGift();
        switch (Goal)
        {
            case ("landing", "walk"): WalkTo("Dune"); break;
            case ("beacon", _): Shore.Activators[0].AttemptBeginInteraction(); break;
            case ("first-shift", "mint"): Build("Mint"); break;
            case ("first-shift", "wave"): PowerUp(); break;
            case ("", _) when Shore.Level > 0: PowerUp(); break;
            case ("landing" or "first-shift" or "", _): break;
            case var (mission, _): TakeUp(mission); break;
        }
        if (Shore.IsPowered)
            Unpack();
    }

    /// <summary>Chooses the first gift of a held wave; the world stops until one is chosen.</summary>
    public static void TakeGift()
    {
        if (UIPlay.Instance?.BaseBonusesRef?.GetObjectNoLoad() is { IsActive: true } gifts && gifts.SceneObject.GetBelow<UIStoreItem>() is { } first)
            gifts.SelectItem(first);
    }

    /// <summary>
    /// Uses or attacks the next thing of a mission that leaves this to the player. False when nothing is left to do.
    /// </summary>
    public static bool Help(MissionInstanceV2 mission)
    {
        if (World.Squad!.Tasks is [TaskInteract or TaskSoldierAttackEntity, ..])
            return true;
        var things = new List<ActivatableEntity>();
        mission.Mission.GetBelow(things);
        foreach (var thing in things)
        {
            Kelmora.Units.Task? task = thing switch
            {
                { IsActivated: true } => null,
                IEntityDamageable => new TaskSoldierAttackEntity(new GenericTarget(thing)),
                IInteractableEnabled use when use.CanInteract(null) => new TaskInteract((IInteractable)thing),
                _ => null,
            };
            if (task is null)
                continue;
            World.Squad.AppendTask(task, cancelExisting: true, playEffects: true);
            return true;
        }
        return false;
    }

    /// <summary>Puts the squad on a mission, or goes on with it.</summary>
    public static void TakeUp(string name)
    {
        if (Missions.GetMissionInstance(Missions.FindMission(name)) is not { } mission)
            return;
        if (!ReferenceEquals(World.Squad!.Mission, mission))
            World.Squad.SetMission(mission, forceChange: true);
        else if (mission.GetTaskOverrides() is [])
            Help(mission);
        else
            GoOn(mission);
    }

    /// <summary>Does the mission's next step: the squad goes by itself, or is sent to what the mission points at.</summary>
    public static void GoOn(MissionInstanceV2 mission)
    {
        // Closes journals and pictures that were opened.
        foreach (var box in (ReadOnlySpan<string>)["DLG_LoreCache", "DLG_Picture"])
            Scenes.FindObject(box)?.Get<DLG_Message>()?.Hide();
        if (mission.Mission.AutoAIRun && World.Squad!.Tasks is not [Squad.TaskMission, ..])
            World.Squad.MissionTask!.ForceResumeTask();
        else if (!mission.Mission.AutoAIRun && mission.GetTaskOverrides() is [.., var next] && !World.Squad!.Tasks.Contains(next))
            World.Squad.AppendTask(next, cancelExisting: true, playEffects: true);
    }

    private static void WalkTo(string place)
    {
        var goal = Scenes.FindObject(place)!.Transform.Position;
        if (World.Squad!.Tasks is not [TaskMove, ..] && Vector3.Distance(World.Soldier!.Position, goal) > 2)
            World.Squad.AppendTask(new TaskMove(goal, isTerrain: true), cancelExisting: true, playEffects: true);
    }

    /// <summary>Opens all crates, and fuses two turrets of one kind and level.</summary>
    private static void Unpack()
    {
        foreach (var crate in Shore.Structures.OfType<ECrate>().ToArray())
            if (crate.CanBeOpened())
                crate.ForceOpen();
        var turrets = Shore.Structures.OfType<ETurret>().ToArray();
        foreach (var turret in turrets)
            if (Array.Find(turrets,
                other => other != turret && other.GlobalLevel == turret.GlobalLevel && ReferenceEquals(other.Type, turret.Type)) is { } twin)
            {
                turret.AttemptInteractWith(twin);
                return;
            }
        // Moves a turret away from a place where crates land, to leave room for the next one.
        foreach (var turret in turrets)
            if (turret.Slot is ESlotBuilding slot && slot.HasKeyword("Crate")
                && Shore.Slots.Find(free =>
                    free is ESlotBuilding { IsAvailable: true, BoundItem: null } place && !place.HasKeyword("Crate")
                        && place.AcceptsEntity(new(turret))) is { } better)
                turret.BindToSlot(better, animateBind: true);
    }

    public static void Build(string kind)
    {
        foreach (var slot in Shore.Slots.OfType<ESlotBuilding>())
            if (slot.BoundItem is null && Array.Find(slot.Buildables, building => building.Type!.Name == kind) is { } template
                && slot.AttemptBuild(template).IsSuccess)
                return;
    }

    private static void PowerUp()
    {
        var battles = World.BattleSystem!;
        if (battles.CountBattlesWithNoResult() == 0
            && Shore.GetMaxTurretLevel(poweredOnly: true) >= Shore.BattleConfiguration!.GetWaveConfig(Shore.Level)!.RequiredTurretLevel)
            battles.BeginBattle(Shore, Shore.Level);
    }
}
