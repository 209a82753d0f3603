using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Menus;
using Kelmora.Missions;

namespace Kelmora.Hud;

/// <summary>
/// Says what comes next where no mission does: in a base the open task of the story, and otherwise what its bases wait for.
/// A press leads there.
/// </summary>
public sealed class UINextStep : UIPlayComponent
{
    /// <summary>All that is seen of it.</summary>
    public SceneObject? Plate;

    /// <summary>Shows "Name" and "Task".</summary>
    public DynamicText DynamicText = new();

    public Image? Icon;
    public Sprite? StoryIcon;
    public Sprite? TurretIcon;
    public Sprite? BeaconIcon;

    private BaseStep? step;

    // Nobody has taken it up yet.
    private MissionV2? way;

    /// <summary>The button.</summary>
    public void Follow()
    {
        if (way is not null)
            PlayUI?.BasePanel?.GetObjectNoLoad()?.ToggleMissions();
        if (step is not { Base: { } segment } next || !segment.IsAlive())
            return;
        PlayUI?.BeginViewSegment(segment);
        if (next.AtBeacon && segment.Activators is [{ } beacon, ..])
            segment.World?.SelectAndFocusEntity(beacon);
        else if (next.Way == BaseStep.Ways.FreeRing && segment.FindTurretInCratesWay() is { } turret)
            segment.World?.SelectAndFocusEntity(turret);
        else if (segment.Stages is { BattleStageId: not -1 } stages)
            stages.SetCurrentStage(stages.BattleStageId);
    }

    protected override void OnFrame()
    {
        if (Pace.IsDue(this))
            Plate?.Active = Look();
    }

    private bool Look()
    {
        var (shown, shownWay) = (step, way);
        (step, way) = (null, null);
        if (PlayUI is not { } hud || World is not { } world || world.BattleSystem?.CountBattlesWithNoResult() > 0)
            return false;
        if (hud.ViewMode == UIPlay.ViewModes.Explore ? HasMission(world) : hud.ViewMode != UIPlay.ViewModes.Base)
            return false;
        if (UIExplorePanel.FindStory(world) is { } story)
            return Show(story.Mission.Display.Name, UIMissionSquad.GetNextTask(story), StoryIcon);
        step = BaseStep.Find(world);
        // A wave that can be held comes first; whatever else the bases need takes longer than the way to the next one.
        if (step is not { Kind: BaseStep.Kinds.PowerUp } && UIExplorePanel.FindWayToBase(world)?.Mission is { LeadsTo: { } lamp } mission)
        {
            (step, way) = (null, mission);
            return mission == shownWay || Show($"Next lamp: {lamp.Configuration.Name}", $"Mission: {mission.Display.Name}", BeaconIcon);
        }
        return step is { } next && (next == shown || Show(next.GetTitle(world), next.GetNote(world), next.AtBeacon ? BeaconIcon : TurretIcon));
    }

    private bool Show(string name, string task, Sprite? icon)
    {
        Icon?.Sprite = icon;
        DynamicText.SetDynamic("Name", name);
        DynamicText.SetDynamic("Task", task);
        DynamicText.Push();
        return true;
    }

    /// <summary>Out in the land missions have a plate of their own.</summary>
    private static bool HasMission(World world)
    {
        var missions = world.MissionSystemV2?.ActiveMissions;
        for (var i = 0; i < missions?.Count; i++)
            if (missions[i] is { IsValid: true, Mission: { IsHidden: false } } mission && (mission.GetIsActive() || mission.GetIsComplete()))
                return true;
        return false;
    }
}
