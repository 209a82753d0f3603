using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Menus;
using Kelmora.Rendering;
using Kelmora.Units;

namespace Kelmora.Hud;

// What the HUD updates in each frame.
public partial class UIPlay
{
    private const int MapInterval = 10;
    private const float BarSeconds = 0.2f;

    private DynamicTextItem _incomeText;
    private ViewModes _viewBeforeCinematic;
    private float _panelOpen = -1;
    private float _panelAside;
    private Task? _shownArrival;

    protected override void OnFrame()
    {
        if (!IsActive)
        {
            if (TimeSinceDeactivation > DisableDelay)
                Disable();
            return;
        }
        if (Pace.IsDue(this))
        {
            UpdateIncome();
            UpdateAlarm();
            OfferGift();
        }
        if (ViewMode == ViewModes.None && Play is { IsLoaded: true })
            SetViewMode(ActiveSegment is null ? ViewModes.Explore : ViewModes.Base);
        UpdateCinematic();
        UpdateHeroMarker();
        UpdateArrival();
        UpdateModeBar();
        if (Engine.Clock.FrameCount % MapInterval == 0)
            MapView?.GetObjectNoLoad()?.BGUpdate();
    }

    protected override void OnAfterFrame()
    {
        UpdateBars();
        SetActiveCamera();
        PlaceListener();
    }

    private void UpdateIncome()
    {
        if (!_incomeText.IsValid)
            _incomeText = DynamicText.GetDynamic("Income");
        var income = Play is null ? 0 : World?.EstimateIncomePerMinute(Play.StandardResource) ?? 0;
        var hash = TextExt.HashifyValue(income, NumberFormat.Clicker);
        if (_incomeText.Hash != hash)
            _incomeText.SetEnabledGO(income > 0).SetValue($"+{TextExt.StringifyValue(income, NumberFormat.Clicker)}", hash);
        DynamicText.Push();
    }

    /// <summary>Shows only the land while a cinematic runs, and then returns to the view before it.</summary>
    private void UpdateCinematic()
    {
        var isShown = CinematicManager.Instance is { ActiveCinematic: not null } manager && manager.IsAlive();
        if (isShown && ViewMode != ViewModes.Cinematic)
        {
            _viewBeforeCinematic = ViewMode;
            SetViewMode(ViewModes.Cinematic);
        }
        else if (!isShown && _viewBeforeCinematic != ViewModes.None)
        {
            if (ViewMode == ViewModes.Cinematic)
                SetViewMode(_viewBeforeCinematic);
            _viewBeforeCinematic = ViewModes.None;
        }
    }

    /// <summary>
    /// Sounds an alarm for each base that is attacked, and shows the name of the last one. Waits for the end of a cinematic.
    /// </summary>
    private void UpdateAlarm()
    {
        if (!BaseSegmentAlarm.IsAlive() || World?.BaseSegmentSystem is not { } bases || CinematicManager.Instance is { HasCinematic: true })
            return;
        BaseSegment? attacked = null;
        for (var i = 0; i < bases.ActiveSegments.Count; i++)
            if (bases.ActiveSegments[i] is var segment && UIBaseAlarm.ComputeShouldDisplayFor(segment))
                BaseSegmentAlarm.Warn(attacked = segment);
        BaseSegmentAlarm.Initialise(attacked);
    }

    private void UpdateHeroMarker()
    {
        if (HeroEdgeMarker?.ResolveObject() is not { } marker || Play?.Camera is not { } camera || World?.Squad?.Front is not { } front)
            return;
        var isAway = ViewMode == ViewModes.Explore && camera.IsFollowResting || !ReferenceEquals(camera.GetFollowTarget(), front.Transform);
        var away = isAway ? front : null;
        if (!ReferenceEquals(marker.Tracking, away))
            marker.SetEntity(away);
    }

    /// <summary>Shows a base as soon as a squad that was sent there arrives. The player can leave the view again.</summary>
    private void UpdateArrival()
    {
        if (ViewMode != ViewModes.Explore || ActiveSquad is not { IsGarrisoned: false, Tasks: [.., var task] } squad)
            return;
        var home = task switch
        {
            Squad.TaskReturnToBase returning => returning.Segment,
            EBaseActivator.TaskGarrison { Interactable: EBaseActivator activator } => activator.Segment,
            _ => null,
        };
        if (home?.Bounds?.GetContains(squad.GetPosition()) == true)
            ShowArrival(home);
    }

    /// <summary>
    /// Shows the base where the squad arrives. Only once for each order, because the player may leave while the last soldiers
    /// still arrive.
    /// </summary>
    public void ShowArrival(BaseSegment home)
    {
        if (IsCovered || ActiveSquad is not { } squad)
            return;
        var order = squad.Tasks is [.., var last] ? last : null;
        if (order is not null && ReferenceEquals(order, _shownArrival))
            return;
        _shownArrival = order;
        LeadTo(home);
    }

    private void UpdateModeBar()
    {
        if (!ModeSelectUI.IsAlive())
            return;
        var isWanted = World is { BaseSegmentSystem.ActiveSegmentCount: > 0, MissionSystemV2: { } missions } && missions.GetHasStartedExploring();
        if (ModeSelectUI.SceneObject.Active == isWanted)
            return;
        ModeSelectUI.SceneObject.Active = isWanted;
        var height = isWanted ? ModeSelectUI.SceneObject.Rect().Rect.Height : 0;
        foreach (var panel in (ReadOnlySpan<UIPlayComponent?>)[BasePanel?.GetObjectNoLoad(), ExplorePanel?.GetObjectNoLoad()])
            if (panel?.SceneObject.Rect() is { } rect)
                rect.OffsetMin = rect.OffsetMin with { Y = height };
    }

    /// <summary>
    /// Moves the buttons of a base below the open panel. They stay in place whatever the panel's height, so that a second click
    /// hits the next button.
    /// </summary>
    private void UpdateBars()
    {
        if (CommandUI?.GetObjectNoLoad() is not { } host)
            return;
        var open = host.SceneObject.IsLive ? host.GetActivation(BarSeconds, BarSeconds) : 0;
        // The panel moves aside while the player can drag turrets, because it covers places for them.
        var aside =
            Scalar.MoveTowards(_panelAside, Array.Exists(BarButtons, static bar => bar is { IsLive: true, BarMode: UIBarButtons.BarModes.Turret }) ? 1 : 0,
                Engine.Clock.FrameTime / BarSeconds);
        // Without an animation this runs only now and then, in case the view has changed.
        if (open == _panelOpen && aside == _panelAside && !Pace.IsDue(this))
            return;
        _panelOpen = open;
        _panelAside = aside;
        var lift = 0f;
        foreach (var bar in BarButtons)
        {
            if (!bar.IsAlive() || bar.Transform is not RectTransform { Parent: RectTransform { Rect.Height: > 0 } area } place)
                continue;
            // The buttons lie above the bar at the foot. They move down into its place while a panel is open.
            var height = -open * area.OffsetMin.Y / area.Rect.Height;
            place.SetAnchors(place.AnchorMin with { Y = height }, place.AnchorMax with { Y = height });
            bar.SetCollapsed(host.Active is not null);
            if (bar.SceneObject.IsLive)
                lift = open * host.BarHeight;
        }
        host.Foot?.OffsetMin = new(0, Scalar.Lerp(lift, -host.SceneObject.Rect().Rect.Height, aside));
    }
}
