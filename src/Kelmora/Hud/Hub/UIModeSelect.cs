using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Menus;
using Kelmora.Missions;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>
/// The bar at the foot of the screen, which leads to a base, to the squad, or to the map. Each button names its goal, and pulses
/// while something there needs the player.
/// </summary>
public sealed partial class UIModeSelect : Component
{
    /// <summary>The texts "Base", "Explore", "BaseName", "BaseIncome" and "SquadName".</summary>
    public DynamicText DynamicText = new();

    public ButtonColoured? BtnBase;
    public ButtonColoured? BtnExplore;
    public ButtonColoured? BtnMap;

    /// <summary>The layouts of the bar, "Base" and "Explore".</summary>
    public UILayoutCapture? Layouts;

    public AudioClipBundle? LayoutChangeSound;
    public AudioClipBundle? BaseModeSound;
    public AudioClipBundle? ExploreModeSound;
    public Sprite? SpriteBtn_Normal;
    public Sprite? SpriteBtn_Selected;

    /// <summary>The mark below the button of the present view.</summary>
    public RectTransform? SelectionRT;

    public Button? BtnSegPrev;
    public Button? BtnSegNext;

    /// <summary>The tabs of the map whose notifications are shown here. The second one has to be that of the missions.</summary>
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

    /// <summary>
    /// Shows a base that needs the player, else the last one viewed. In the view of a base, shows the list of bases.
    /// </summary>
    public void TapBase()
    {
        if (PlayUI is not { } hud)
            return;
        if (hud.ViewMode != UIPlay.ViewModes.Base && GetProposedSegment() is { } proposed)
            hud.BeginViewSegment(proposed);
        else
            hud.ShowBases();
    }

    /// <summary>
    /// Shows the squad. In the view of the squad, takes the reward of a finished mission, or shows the list of missions.
    /// </summary>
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

    /// <summary>Shows the next lit base (1) or the one before (-1).</summary>
    public void DeltaItem(int delta)
    {
        if (GetDeltaItem(delta) is { } segment)
            PlayUI!.BeginViewSegment(segment);
    }

    /// <summary>Tells the player why there is no other base in this direction.</summary>
    public void RefuseDelta(int delta, Transform button) =>
        PlayUI?.ShowRefusal(delta < 0 ? "The first of the lit bases." : "The last of the lit bases.", button);

    /// <summary>
    /// The lit base that lies so many places after the shown one in the list of lit bases; null beyond its ends.
    /// </summary>
    public BaseSegment? GetDeltaItem(int delta)
    {
        var segments = ActiveSegments;
        var index = -1;
        // Counts from the base that the bar names.
        var named = PlayUI?.ViewMode == UIPlay.ViewModes.Base ? PlayUI.ActiveSegment : GetProposedSegment();
        for (var i = 0; i < segments.Count; i++)
            if (ReferenceEquals(segments[i], named))
                index = i;
        index += delta;
        return index >= 0 && index < segments.Count ? segments[index] : null;
    }

    /// <summary>True when the squad has no running mission, and the reward of a finished one waits.</summary>
    private bool IsPaying(Squad? squad) => GetRunning(squad) is null && State.HasFlag(States.HasMissionRewards);

    private static MissionInstanceV2? GetRunning(Squad? squad) =>
        squad?.Mission is { State: not MissionInstanceV2.MissionStates.None } mission && !mission.GetIsComplete() ? mission : null;

    /// <summary>True when there are missions to choose from.</summary>
    private bool HasMissions => PlayUI?.ExplorePanel?.GetObjectNoLoad()?.MissionSelect is { } near
        && (near.HasValidItems(UIMissionsList.Modes.SquadSelector) || near.HasValidItems());

    /// <summary>The base that the button for bases leads to.</summary>
    private BaseSegment? GetProposedSegment() =>
        GetNotifyingSegment() ?? PlayUI?.ActiveSegment ?? (ActiveSegments.Count > 0 ? ActiveSegments[0] : null);

    protected override void OnCreate() => PlayUI = GetAbove<UIPlay>();
}
