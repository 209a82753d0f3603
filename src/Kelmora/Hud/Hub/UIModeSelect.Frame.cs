using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Missions;
using Kelmora.Units;

namespace Kelmora.Hud;

// What the bar updates in each frame.
public sealed partial class UIModeSelect
{
    private const float TextDelay = 0.1f;
    private const float LayoutDuration = 0.3f;
    private const float ColourDuration = 0.2f;
    private const float DangerDuration = 2;
    private const float PulseRate = MathF.PI * 1.5f;

    // The seconds since the last change while there is no layout yet, so that nothing is animated.
    private const float LongAgo = 1;

    private static readonly Color CallColour = new(1, 0.7f, 0.5f);
    private static readonly Color DangerColour = new(1, 0.4f, 0.4f);
    private static readonly TextExt.TimeFormat RespawnFormat = TextExt.TimeFormat.TinySecondsPlus.SetItems(1);
    private static readonly Easing.EStateful<Easing.EInOut<Easing.EPower>> ColourEase = Easing.StatefulPowerInOut(ColourDuration);

    private TimedEvent<UILayoutCapture.LayoutCapture> _layout;
    private BaseSegment? _ignoreNotifyingSegment;
    private int _ignoreExploreNotifCount = int.MaxValue;

    private float TimeSinceView => _layout.Value is null ? LongAgo : PlayUI!.TimeSinceViewMode;

    protected override void OnFrame()
    {
        if (PlayUI is not { } hud || hud.MapView?.GetObjectNoLoad() is { IsActive: true })
            return;
        var viewed = hud.GetActiveStableComponent();
        var (segment, squad) = (viewed as BaseSegment, viewed as Squad);
        var states = World?.MissionSystemV2?.GetHasClaimableMissions() == true ? States.HasMissionRewards : States.None;
        if (states != State)
            _state.Set(states);
        if (TimeSinceView > TextDelay)
            UpdateTexts(segment, squad);
        UpdateColours(segment, squad);
        if (segment is not null)
            _ignoreNotifyingSegment = GetRawNotifyingSegment();
        if ((segment ?? GetProposedSegment()) is { } goal)
        {
            DynamicText.SetDynamic("BaseName", goal.Configuration.Name ?? "");
            DynamicText.SetDynamic("BaseIncome", goal.GetIncomePerMinute().Amount, NumberFormat.Clicker);
        }
        if ((squad ?? Play?.Squad) is { } walkers)
            // While a soldier is down, his name is shown beside the seconds until he is up again.
            DynamicText.SetDynamic("SquadName", squad is null && walkers.GetMostDeadSoldier() is { } fallen ? fallen.Name : walkers.Name);
        DynamicText.Push();
        UpdateLayout(segment, squad);
        UpdateSteps();
        UpdateSelection(segment is not null ? BtnBase : squad is not null ? BtnExplore : null);
    }

    private void UpdateTexts(BaseSegment? segment, Squad? squad)
    {
        DynamicText.SetDynamic("Base", segment?.Configuration.Name ?? "Bases");
        var text = DynamicText.GetDynamic("Explore");
        if (squad is not null)
            text.SetValue(GetRunning(squad)?.Mission.Display.Name
                ?? (IsPaying(squad) ? "Claim Reward"
                    : World?.MissionSystemV2?.FindStory()?.Mission.Display.Name ?? (HasMissions ? "Select Mission" : "Explore")));
        else if (Play?.Squad?.GetMostDeadSoldier() is { IsDead: true } soldier)
            ShowRespawn(text, soldier);
        else
            text.SetValue("Explore");
    }

    private static void ShowRespawn(DynamicTextItem text, ESoldier soldier)
    {
        var seconds = (int)MathF.Max(ESoldier.RespawnDuration - soldier.TimeSinceHitPointChange, 0);
        if (text.Hash != seconds)
            text.SetValue($"Respawn {TextExt.StringifyTime(TimeSpan.FromSeconds(seconds), RespawnFormat)}", seconds);
    }

    private void UpdateColours(BaseSegment? segment, Squad? squad)
    {
        var fraction = ColourEase.Evaluate(TimeSinceView);
        var pulse = Pulse(_state.TimeSinceEvent);
        if (BtnBase is not null)
        {
            var colour = BtnBase.GetDesiredColor(true, segment is null);
            if (segment is null && GetNotifyingSegment() is not null)
                colour = Color.Lerp(colour, CallColour, pulse);
            Show(BtnBase, colour, fraction, segment is not null);
        }
        if (BtnExplore is not null)
        {
            var colour = BtnExplore.GetDesiredColor(true, squad is null);
            var shown = squad ?? Play?.Squad;
            if (CallsToExplore(shown, squad))
                colour = Color.Lerp(colour, CallColour, pulse);
            fraction *= ColourEase.Evaluate(_state.TimeSinceEvent);
            if (shown?.GetTimeSinceDanger() is { } danger and < DangerDuration)
            {
                colour = Color.Lerp(colour, DangerColour, Scalar.Clamp01(0.4f * MathF.Cos(danger * PulseRate) + 0.6f));
                fraction *= ColourEase.Evaluate(danger);
            }
            Show(BtnExplore, colour, fraction, squad is not null);
        }
        if (BtnMap is not null)
        {
            var colour = BtnMap.GetDesiredColor(true, true);
            if (PlayUI!.MapView?.GetObjectNoLoad()?.GetHasNotifications() == true)
                colour = Color.Lerp(colour, CallColour, Pulse(Clock.Time));
            BtnMap.SetColor(colour, fraction);
        }
    }

    private void Show(ButtonColoured button, Color colour, float fraction, bool isSelected)
    {
        button.SetColor(colour, fraction);
        if (button.BtnBG is { } ground && (isSelected ? SpriteBtn_Selected : SpriteBtn_Normal) is { } sprite)
            ground.Sprite = sprite;
    }

    private static float Pulse(float time) => Scalar.Clamp01(0.5f * MathF.Cos(time * PulseRate) + 0.5f);

    private bool CallsToExplore(Squad? squad, Squad? viewed)
    {
        // Called in any case, because this also remembers what the player has seen.
        var hasNews = GetIsExploreNotifying(viewed);
        var hasRewards = State.HasFlag(States.HasMissionRewards) && BusyChannel.Default.CurrentBusyId < 1;
        return hasNews
            || hasRewards
            || squad?.Mission is { } mission
                && (mission.IsAlerting
                    || mission.GetStatus() == MissionInstanceV2.Statuses.Manual && !(mission.ActiveSquad is { } active && PlayUI!.GetIsViewing(active)));
    }

    /// <summary>
    /// Whether missions need the player's attention. In other views, only missions that are new since he left the squad count.
    /// </summary>
    private bool GetIsExploreNotifying(Squad? viewed)
    {
        var tab = Buttons.Length > 1 ? Buttons[1].Tab : null;
        if (viewed is not null)
        {
            _ignoreExploreNotifCount = int.MaxValue;
            return viewed.MissionTask is null && tab?.GetHasNotifications() == true && World?.MissionSystemV2?.FindStory() is null;
        }
        var count = tab?.GetNotificationCount() ?? 0;
        _ignoreExploreNotifCount = Math.Min(_ignoreExploreNotifCount, count);
        return count > _ignoreExploreNotifCount;
    }

    /// <summary>The first base whose slots for crates are full.</summary>
    private BaseSegment? GetRawNotifyingSegment()
    {
        var segments = ActiveSegments;
        for (var i = 0; i < segments.Count; i++)
            if (segments[i].GetIsFullCrateDelivery())
                return segments[i];
        return null;
    }

    /// <summary>The first base whose slots for crates are full, unless the player has viewed a base since.</summary>
    private BaseSegment? GetNotifyingSegment() =>
        GetRawNotifyingSegment() is { } segment && !ReferenceEquals(segment, _ignoreNotifyingSegment) ? segment : null;

    private void UpdateLayout(BaseSegment? segment, Squad? squad)
    {
        if (Layouts is null)
            return;
        var wanted = segment is not null ? Layouts.GetLayout("Base") : squad is not null ? Layouts.GetLayout("Explore") : null;
        if (wanted is not null && !ReferenceEquals(wanted, _layout.Value))
        {
            if (_layout.Value is not null)
            {
                (segment is not null ? BaseModeSound : ExploreModeSound).PlayOrNull();
                LayoutChangeSound.PlayOrNull();
            }
            _layout.Set(wanted);
        }
        if (!_layout.IsSet)
            return;
        var step = Easing.StatefulPowerInOut(LayoutDuration).Evaluate(_layout);
        Layouts.Apply(_layout.Value, step);
        if (step >= 1)
            _layout.SetEventTime(_layout.EventTime, false);
    }

    private void UpdateSteps()
    {
        var here = GetDeltaItem(0);
        ShowStep(BtnSegPrev, GetDeltaItem(-1), here);
        ShowStep(BtnSegNext, GetDeltaItem(1), here);
    }

    private void ShowStep(Button? button, BaseSegment? target, BaseSegment? here)
    {
        if (button is null)
            return;
        button.SceneObject.Active = ActiveSegments.Count > 1;
        button.Interactable = target is not null && !ReferenceEquals(target, here);
    }

    private void UpdateSelection(ButtonColoured? selected)
    {
        if (SelectionRT is null)
            return;
        SelectionRT.SceneObject.Active = selected is not null;
        if (selected?.Transform is RectTransform { AnchorMin.X: var left, AnchorMax.X: var right })
            SelectionRT.SetAnchors(SelectionRT.AnchorMin with { X = left }, SelectionRT.AnchorMax with { X = right });
    }
}
