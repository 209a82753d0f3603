using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Missions;

namespace Kelmora.Menus;

/// <summary>The missions, and what is to be done for them: begun here, visited, and paid.</summary>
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

    /// <summary>Whoever chooses what the squad does next finds the mission there, too, that leads him by the hand.</summary>
    public bool ListsStory;

    /// <summary>Below 0 there is no limit.</summary>
    public int MaxCount = -1;

    /// <summary>Whoever begins a mission here goes along with the squad.</summary>
    public bool SwitchOnSelect = true;

    /// <summary>What the player came for stands first, and is marked.</summary>
    [NotAuthored] public MissionInstanceV2? Wanted;

    private readonly List<MissionInstanceV2> _shown = [];
    private UIItemBinding<MissionInstanceV2, UIMissionsItemBase>? _taskItems;

    public enum Modes
    {
        AllActive = 0,
        BaseActive = 1,
        SquadSelector = 2,

        /// <summary>Those of whoever is looked at.</summary>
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

    /// <summary>Something else stands in its place for a while.</summary>
    public void RegisterDisable(bool disable) => SceneObject.Active = !disable;

    public void BeginExplore()
    {
        PlayUI?.SetViewMode(UIPlay.ViewModes.Explore);
        PlayUI?.ActiveSquad?.ClearTasks();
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
