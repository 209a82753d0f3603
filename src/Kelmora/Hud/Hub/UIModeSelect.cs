using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Menus;
using Kelmora.Missions;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>
/// The bar at the foot of the screen: to a base, out into the land, to the map. Each button names where it leads, and pulses
/// while something there needs the player.
/// </summary>
public sealed partial class UIModeSelect : Component
{
    /// <summary>Shows "Base", "Explore", "BaseName", "BaseIncome" and "SquadName".</summary>
    public DynamicText DynamicText = new();

    public ButtonColoured? BtnBase;
    public ButtonColoured? BtnExplore;
    public ButtonColoured? BtnMap;

    /// <summary>Arranges the bar as "Base" and as "Explore".</summary>
    public UILayoutCapture? Layouts;

    public AudioClipBundle? LayoutChangeSound;
    public AudioClipBundle? BaseModeSound;
    public AudioClipBundle? ExploreModeSound;
    public Sprite? SpriteBtn_Normal;
    public Sprite? SpriteBtn_Selected;

    /// <summary>Lies under the button of the present view.</summary>
    public RectTransform? SelectionRT;

    public Button? BtnSegPrev;
    public Button? BtnSegNext;

    /// <summary>The lists of the map whose news are shown here; the second one is that of the missions.</summary>
    public TabButtonData[] Buttons = [];

    private TimedEvent<States> _state;

    [Flags]
    public enum States
    {
        None = 0,
        HasMissionRewards = 1,
    }

    public readonly record struct TabButtonData(SceneObject? NotificationIcon, UIMapViewTab? Tab);

    public UIPlay? PlayUI { get; private set; }
    public Play? Play => PlayUI?.Play;
    public World? World => PlayUI?.World;
    public States State => _state.Value;

    private IReadOnlyList<BaseSegment> ActiveSegments => World?.BaseSegmentSystem?.ActiveSegments ?? [];

    /// <summary>To a base that needs the player, else to the one that he was in; from there on to the list of all.</summary>
    public void TapBase()
    {
        if (PlayUI is not { } hud)
            return;
        if (hud.ViewMode != UIPlay.ViewModes.Base && GetProposedSegment() is { } proposed)
            hud.BeginViewSegment(proposed);
        else
            hud.ShowBases();
    }

    /// <summary>Out to the squad; from there on to the missions, or to what one of them pays.</summary>
    public void TapExplore()
    {
        if (PlayUI is not { } hud)
            return;
        if (hud.ViewMode != UIPlay.ViewModes.Explore && (hud.ActiveSquad ?? World?.Squad) is { } squad)
            hud.BeginViewSquad(squad);
        else if (hud.ActiveSquad is { HasFallenBack: true, Mission: { } left })
            hud.Follow(left, BtnExplore!);
        else if (IsPaying(hud.ActiveSquad) && MissionPay.Find(World) is { } done)
            MissionPay.Take(done);
        else
            hud.ShowMissions();
    }

    public void TapMap()
    {
        if (PlayUI is not { } hud)
            return;
        var hasNews = hud.GetNotifyingMapTab() is not null;
        if (!hasNews && hud.ViewMode == UIPlay.ViewModes.Explore)
            hud.ShowMissions();
        else if (!hasNews && hud.ViewMode == UIPlay.ViewModes.Base)
            hud.ShowBases();
        else
            hud.ToggleMap();
    }

    public void BeginSquadSelect()
    {
        if ((PlayUI?.ActiveSquad ?? Play?.Squad) is { } squad)
            PlayUI!.BeginViewSquad(squad);
    }

    /// <summary>On to the next lit base, or back.</summary>
    public void DeltaItem(int delta)
    {
        if (GetDeltaItem(delta) is { } segment)
            PlayUI!.BeginViewSegment(segment);
    }

    /// <summary>Why a step to another base leads nowhere.</summary>
    public void RefuseDelta(int delta, Transform button) =>
        PlayUI?.ShowRefusal(delta < 0 ? "The first of the lit bases." : "The last of the lit bases.", button);

    /// <summary>The base so many places further in the list of the lit ones.</summary>
    public BaseSegment? GetDeltaItem(int delta)
    {
        var segments = ActiveSegments;
        var index = -1;
        // It counts from the one that the bar names.
        var named = PlayUI?.ViewMode == UIPlay.ViewModes.Base ? PlayUI.ActiveSegment : GetProposedSegment();
        for (var i = 0; i < segments.Count; i++)
            if (ReferenceEquals(segments[i], named))
                index = i;
        index += delta;
        return index >= 0 && index < segments.Count ? segments[index] : null;
    }

    /// <summary>The squad has nothing else to do, and a mission waits for its reward to be taken.</summary>
    private bool IsPaying(Squad? squad) => GetRunning(squad) is null && State.HasFlag(States.HasMissionRewards);

    private static MissionInstanceV2? GetRunning(Squad? squad) =>
        squad?.Mission is { State: not MissionInstanceV2.MissionStates.None } mission && !mission.GetIsComplete() ? mission : null;

    /// <summary>Somebody asks for help.</summary>
    private bool HasMissions => PlayUI?.ExplorePanel?.GetObjectNoLoad()?.MissionSelect is { } near
        && (near.HasValidItems(UIMissionsList.Modes.SquadSelector) || near.HasValidItems());

    /// <summary>Where the way to the bases leads.</summary>
    private BaseSegment? GetProposedSegment() =>
        GetNotifyingSegment() ?? PlayUI?.ActiveSegment ?? (ActiveSegments.Count > 0 ? ActiveSegments[0] : null);

    protected override void OnCreate() => PlayUI = GetAbove<UIPlay>();
}
