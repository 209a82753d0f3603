using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Missions;
using Kelmora.Units;

namespace Kelmora.Menus;

/// <summary>The row of one mission. Its button begins the mission, shows it, or takes its reward.</summary>
public class UIMissionsMissionItem : UIMissionsItemBase, IUIItem<MissionInstanceV2>, UIToolTip.IToolTipTarget
{
    /// <summary>
    /// The texts "Name", "Level", "State", "Reward" and "Begin". A row with a single line for reward and state also has "Pay" and
    /// "Gap", which come before the state.
    /// </summary>
    public DynamicText DynamicText = new();

    public Image? Icon;
    public SceneObject? GO_Collect;
    public SceneObject? GO_Begin;
    public SceneObject? GO_Visit;
    public SceneObject? GO_Wanted;
    public UINotification? Notification;

    public virtual MissionInstanceV2 Item { get; protected set; } = null!;

    private string _pay = "";

    /// <summary>True when a squad has begun the mission before.</summary>
    public bool IsHalfDone => Item is { } item && (item.Mission.WasTakenUp || item.GetIsTaskComplete(0)) && !item.GetIsComplete();

    public bool IsActive => Item?.ActiveSquad is not null;

    private static UIPlay? PlayUI => UIPlay.Instance;

    public virtual void Initialise(MissionInstanceV2? item)
    {
        Item = item!;
        SceneObject.Active = item is not null;
        if (item is null)
            return;
        if (Icon is not null && item.Mission.Display.Icon is { } sprite)
            Icon.Sprite = sprite;
        DynamicText.SetDynamic("Name", item.Mission.Display.Name);
        DynamicText.SetDynamic("Level", item.Mission.Difficulty, NumberFormat.Clicker);
        var reward = MissionPay.Describe(item.Mission);
        _pay = reward.Length > 0 ? $"Pays {reward}" : "";
        DynamicText.SetDynamic("Reward", reward);
        DynamicText.Push();
    }

    public UIToolTip.ToolTipData GetToolTipData() => Item.GetToolTipData();

    public void BeginMission()
    {
        if (PlayUI is not { } hud || Item is not { } mission || (hud.ActiveSquad ?? hud.World?.Squad) is not { } squad)
            return;
        if (mission.ActiveSquad is { } busy)
        {
            hud.SetActiveSquad(busy);
            busy.ResumeMission();
        }
        else
        {
            squad.TurnTo(mission);
            if (!mission.Mission.AutoAIRun)
                squad.ResumeMission();
        }
        var stays = MissionsUI is { SwitchOnSelect: false } && GetAbove<UIMapView>() is null or { PreviousView: UIPlay.ViewModes.Base };
        if (!stays && !hud.BeginViewBaseOf(mission, this))
            hud.SetViewMode(UIPlay.ViewModes.Explore);
        HideSelector();
        MissionsUI?.Sound_BeginMission.PlayOrNull();
    }

    /// <summary>Shows the squad that is on the mission.</summary>
    public void VisitRunningMission()
    {
        if (PlayUI is { } hud && Item?.ActiveSquad is { } squad && !hud.BeginViewBaseOf(Item, this))
            hud.BeginViewSquad(squad);
        HideSelector();
    }

    public void CollectReward()
    {
        if (Item is not { IsValid: true } mission)
            return;
        // The row disappears together with its pressed button. Selecting the list keeps it open for the next reward.
        if (MissionsUI is UIMissionsSelectorPanel { IsShowing: true } list && PointerSystem.Current is { } pointers)
            pointers.Selected = list.SceneObject;
        MissionPay.Take(mission);
    }

    protected override void OnAfterFrame()
    {
        if (Item is not { IsValid: true } item)
            return;
        ShowState(item);
        DynamicText.Push();
        var isCollectable = item.GetIsComplete() && item.System?.GetMissionIsClaimable(item) == true;
        Show(GO_Collect, isCollectable);
        // When the player views the squad, or has opened the map from there, the button sends the squad on instead of showing it.
        var isVisit = item.ActiveSquad is { } squad && !ReferenceEquals(PlayUI?.GetActiveStableComponent(), squad);
        Show(GO_Begin, !isVisit && !item.GetIsComplete());
        Show(GO_Visit, !isCollectable && isVisit);
        Show(GO_Wanted, ReferenceEquals(item, MissionsUI?.Wanted));
        Show(Notification?.SceneObject, MissionsUI is { } list && list.GetIsMissionImportant(item) && !list.GetHasMissionBeenSeen(item));
        UpdatePopIn();
    }

    private void ShowState(MissionInstanceV2 item)
    {
        var state = item.GetStatus() switch
        {
            MissionInstanceV2.Statuses.WalkingTo => "Approaching Target",
            // Only dialogue is left before the mission is complete.
            MissionInstanceV2.Statuses.Manual when item.FindNextTask() == -1 => "Complete",
            MissionInstanceV2.Statuses.Manual => "Assistance Needed",
            MissionInstanceV2.Statuses.Returning when item.ActiveSquad?.Tasks is [Squad.TaskReturnToBase, ..] => "Returning to Base",
            MissionInstanceV2.Statuses.AutoActive => "Active",
            _ when item.GetIsComplete() => "Mission Complete",
            _ => item.ActiveSquad is null && item.World?.Squad is not null && !(item.Mission.IsForcedMission && IsHalfDone) ? null : "Active",
        };
        DynamicText.SetDynamic("Begin", IsHalfDone ? "Go on" : "Begin");
        DynamicText.SetDynamic("Pay", state is null ? _pay : "");
        // The gap keeps the reward from reading like an income per minute.
        DynamicText.SetDynamic("Gap", state is not null ? "" : _pay.Length > 0 ? ", takes " : "Takes ");
        if (state is not null)
            DynamicText.SetDynamic("State", state);
        else
            DynamicText.SetDynamic("State", TimeSpan.FromMinutes(MathF.Ceiling(item.GetDuration(item.World!.Squad!) / 60)),
                TextExt.TimeFormat.SmallMinutesPlus);
    }

    private void HideSelector() => (MissionsUI as UIMissionsSelectorPanel)?.Hide();

    private static void Show(SceneObject? part, bool isShown)
    {
        if (part is not null)
            part.Active = isShown;
    }
}
