using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Missions;

namespace Kelmora.Menus;

/// <summary>A list of missions and their tasks, with the buttons to begin, visit and collect.</summary>
public partial class UIMissionsList : UIPlayComponent
{
    public UIMissionsMissionItem? MissionItem;
    public UIMissionsTaskItem? TaskItem;

    public Button? BtnCancelMission;
    public Button? BtnSelectMission;
    public Button? BtnReturnToBase;

    public AudioClipBundle? Sound_BeginMission;
    public AudioClipBundle? Sound_CancelMission;

    public Modes Mode;

    /// <summary>True to list the missions of the story as well, which the player can't choose freely.</summary>
    public bool ListsStory;

    /// <summary>The largest number of missions; negative for no limit.</summary>
    public int MaxCount = -1;

    /// <summary>True when the view changes to the squad after the player has begun a mission here.</summary>
    public bool SwitchOnSelect = true;

    /// <summary>The mission that the player was looking for. It is listed first, with a mark.</summary>
    [NotAuthored] public MissionInstanceV2? Wanted;

    private readonly List<MissionInstanceV2> _shown = [];
    private UIItemBinding<MissionInstanceV2, UIMissionsItemBase>? _taskItems;

    public enum Modes
    {
        AllActive = 0,
        BaseActive = 1,
        SquadSelector = 2,

        /// <summary>The missions of the squad or base in view.</summary>
        Dynamic = 3,
    }

    public IReadOnlyList<UIMissionsItemBase> Items => Rows;

    private UIItemBinding<MissionInstanceV2, UIMissionsItemBase> Rows => _taskItems ??= [];

    public UIMissionsMissionItem? GetItem(MissionInstanceV2 instance)
    {
        foreach (var item in Items)
            if (item is UIMissionsMissionItem row && ReferenceEquals(row.Item, instance))
                return row;
        return null;
    }

    /// <summary>Hides the list while something else is shown in its place.</summary>
    public void RegisterDisable(bool disable) => SceneObject.Active = !disable;

    /// <summary>Shows the squad. If it is inside a beacon, it comes out.</summary>
    public void BeginExplore()
    {
        PlayUI?.SetViewMode(UIPlay.ViewModes.Explore);
        if (PlayUI?.ActiveSquad is { Leader.Container: EBaseActivator } squad)
            squad.ClearTasks();
    }

    public void CancelMission()
    {
        PlayUI?.ActiveSquad?.SetMission(null, forceChange: true);
        Sound_CancelMission.PlayOrNull();
    }

    public void BeginSelectMissions() => PlayUI?.ShowMissions();

    public void ResumeMissionTask()
    {
        if (PlayUI is { ActiveSquad.Mission: { } mission } hud)
            hud.Follow(mission, this);
    }

    protected override void OnCreate()
    {
        Hide(MissionItem);
        Hide(TaskItem);

        static void Hide(Component? template)
        {
            if (template is not null && !template.GetIsPrefab())
                template.SceneObject.Active = false;
        }
    }

    protected override void OnFrame()
    {
        UpdateItems();
        UpdateButtons();
    }

    protected void UpdateItems()
    {
        FillMissions(_shown);
        LimitMissions(_shown, MaxCount);
        using var rows = Rows.BeginFilling();
        foreach (var mission in _shown)
        {
            if (MissionItem is not null)
                rows.RequireItem(mission, MissionItem);
            for (var task = 0; TaskItem is not null && task < mission.Mission.TaskDisplays.Length; task++)
                rows.RequireItem(new MissionTaskInstance(mission, task), TaskItem);
        }
    }

    private void UpdateButtons()
    {
        var squad = PlayUI is { ViewMode: UIPlay.ViewModes.Explore } hud ? hud.ActiveSquad : null;
        var task = squad?.MissionTask;
        var canCancel = Show(BtnCancelMission, task?.GetIsComplete() == false);
        var canReturn = Show(BtnReturnToBase, !canCancel && task is { State: Units.Task.States.Cancelled } && task.GetIsComplete());
        Show(BtnSelectMission, !canCancel && !canReturn && squad is not null && HasValidItems(Modes.SquadSelector));

        static bool Show(Button? button, bool isShown)
        {
            if (button is not null)
                button.SceneObject.Active = isShown;
            return isShown && button is not null;
        }
    }
}
