using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Menus;
using Kelmora.Missions;

namespace Kelmora.Hud;

/// <summary>
/// Says what comes next where no mission does: in a base the open task of the story, and otherwise what its bases wait for. When
/// they have all there is, what a mission still pays, and then the challenge that is nearest. A press leads there.
/// </summary>
public sealed partial class UINextStep : UIPlayComponent
{
    /// <summary>All that is seen of it.</summary>
    public SceneObject? Plate;

    /// <summary>Shows "Name" and "Task".</summary>
    public DynamicText DynamicText = new();

    public Image? Icon;
    public Sprite? StoryIcon;
    public Sprite? TurretIcon;
    public Sprite? BeaconIcon;

    // Blows come one by one, and an attack goes on between them.
    private const double AttackSeconds = 15;

    // Whoever presses means what he read.
    private const double NoticeSeconds = 0.6;

    private BaseStep? step;
    private BaseStep? stepBefore;

    // The base for which another one comes first, while the player looks at it.
    private BaseSegment? waiting;
    private double lastChange;
    private BaseSegment? attacked;
    private double attackedUntil;

    // Nobody has taken it up yet.
    private MissionV2? way;

    private MissionV2? story;

    private Challenge? challenge;
    private int shownProgress;

    /// <summary>The button.</summary>
    public void Follow()
    {
        var read = Clock.UnscaledNow - lastChange < NoticeSeconds ? stepBefore : null;
        if (read is null && story is not null)
            FollowStory(story);
        if (read is null && challenge is not null)
            (GetAbove<GUIRoot>() as GUIRootKv)?.OpenMenu<UIMenuChallenges>().Forget();
        if (read is null && way is not null && MissionPay.Find(World) is { } done && done.Mission == way)
            MissionPay.Take(done, this);
        else if (read is null && way is not null)
            OfferMission(way);
        if ((read ?? step) is not { Base: { } segment } next || !segment.IsAlive())
            return;
        var isHere = PlayUI?.GetIsViewing(segment) == true;
        PlayUI?.BeginViewSegment(segment);
        if (next.Way == BaseStep.Ways.Buy && isHere)
        {
            List<UISegTurretsButton> buttons = [];
            PlayUI?.BasePanel?.GetObjectNoLoad()?.BarButtons?.GetBelow(buttons);
            buttons.Find(static button => button.TurretsMenuRef is not null)?.OpenMenu();
            return;
        }
        if (next.AtBeacon && segment.Activators is [{ } beacon, ..])
            segment.World?.SelectAndFocusEntity(beacon);
        else if (segment.Stages is { BattleStageId: not -1 } stages)
            stages.SetCurrentStage(stages.BattleStageId);
        if (next.Way == BaseStep.Ways.OpenCrate && segment.FindCrateToOpen() is { } waiting)
            PlayUI?.ShowToolAlert("A click opens it.", waiting.Transform);
    }

    /// <summary>In the list of the base; a squad that is at something else can only be called off on the map.</summary>
    private void OfferMission(MissionV2 mission)
    {
        if (World?.Squad?.Mission is { Mission: { DoneAt: null } other } running && other != mission && !running.GetIsComplete())
            PlayUI?.ShowMissions();
        else
            PlayUI?.BasePanel?.GetObjectNoLoad()?.ToggleMissions();
    }

    protected override void OnFrame()
    {
        if (Pace.IsDue(this))
        {
            var before = step;
            Plate?.Active = Look();
            if (step != before)
                (stepBefore, lastChange) = (before, Clock.UnscaledNow);
        }
    }

    private bool Look()
    {
        var (shown, shownWay) = (step, way);
        var shownChallenge = challenge;
        (step, way, story, challenge) = (null, null, null, null);
        if (PlayUI is not { } hud || World is not { } world || world.BattleSystem?.CountBattlesWithNoResult() > 0)
            return false;
        if (hud.ViewMode == UIPlay.ViewModes.Explore ? HasMission(world) : hud.ViewMode != UIPlay.ViewModes.Base)
            return false;
        var seen = hud.ViewMode == UIPlay.ViewModes.Base ? hud.ActiveSegment : null;
        // Whoever comes to help wants to know what he can do there.
        if (seen is not null && IsAttacked(seen) && BaseStep.Strengthen(world, seen) is var help && help.Base == seen)
        {
            step = help;
            return step == shown || Show(help.GetTitle(world), help.GetNote(world), TurretIcon);
        }
        if (UIExplorePanel.FindStory(world) is { } told)
        {
            story = told.Mission;
            return Show(story.Display.Name, UIMissionSquad.GetNextTask(told), StoryIcon);
        }
        step = BaseStep.FindBare(world, seen) ?? BaseStep.FindLampMadeAt(world, seen) ?? BaseStep.Find(world);
        // A wave that can be held comes first; whatever else the bases need takes longer than the way to the next one.
        if (step is not { Kind: BaseStep.Kinds.PowerUp } && UIExplorePanel.FindWayToBase(world)?.Mission is { LeadsTo: { } lamp } mission)
        {
            (step, way) = (null, mission);
            return mission == shownWay || Show($"Next lamp: {lamp.Configuration.Name}", $"Mission: {mission.Display.Name}", BeaconIcon);
        }
        if (step is { } next)
        {
            var shownWaiting = waiting;
            waiting = seen is not null && seen != next.Base && BaseStep.Find(world, seen) == next ? seen : null;
            return next == shown && waiting == shownWaiting || Show(
                next.GetTitle(world), waiting is null ? next.GetNote(world) : $"It makes turrets for {waiting.Configuration.Name}", next.AtBeacon ? BeaconIcon : TurretIcon);
        }
        if (hud.ViewMode == UIPlay.ViewModes.Base && MissionPay.Find(world) is { Mission: var paid })
        {
            way = paid;
            return paid == shownWay || Show(paid.Display.Name, UIMissionSquad.Unpaid, StoryIcon);
        }
        challenge = HasAllPower(world) && !HasMission(world) ? FindChallenge(world, shownChallenge) : null;
        if (challenge is not { } last || last == shownChallenge && last.Progress.Progress == shownProgress)
            return challenge is not null;
        shownProgress = last.Progress.Progress;
        return Show(last.Display.Name, last.DescribeProgress(), last.Display.Icon);
    }

    /// <summary>Out to the squad, unless the story still keeps him in the base: there a hand shows each step.</summary>
    private void FollowStory(MissionV2 told)
    {
        if (PlayUI is { ModeSelectUI: { SceneObject.IsLive: true } ways })
            ways.BeginSquadSelect();
        else
            PlayUI?.ShowToolAlert(told.Display.Description, Transform);
    }

    private bool IsAttacked(BaseSegment segment)
    {
        if (UIBaseAlarm.ComputeShouldDisplayFor(segment))
            (attacked, attackedUntil) = (segment, Clock.UnscaledNow + AttackSeconds);
        return ReferenceEquals(attacked, segment) && Clock.UnscaledNow < attackedUntil;
    }

    private bool Show(string name, string task, Sprite? icon)
    {
        Icon?.Sprite = icon;
        DynamicText.SetDynamic("Name", name);
        DynamicText.SetDynamic("Task", task);
        DynamicText.Push();
        return true;
    }
}
