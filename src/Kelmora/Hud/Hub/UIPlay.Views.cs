using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Menus;
using Kelmora.Missions;
using Kelmora.Units;

namespace Kelmora.Hud;

// Which view is on, and what it shows.
public partial class UIPlay
{
    private TimedEvent<ViewModes> _viewMode;
    private TimedEvent<BaseSegment> _activeSegment;
    private BaseSegment? _lastSegment;

    // The map opened here leads back here, also when the map itself was not there yet.
    private ViewModes _previousView;

    public event Action? OnViewModeChanged;

    public ViewModes ViewMode => _viewMode.Value;
    public float TimeSinceViewMode => _viewMode.TimeSinceEvent;

    /// <summary>The base that is looked at, or else the last one that was; none before the first.</summary>
    public BaseSegment? ActiveSegment => _activeSegment.Value ?? _lastSegment;

    /// <summary>The squad that is steered; none outside the explore view.</summary>
    public Squad? ActiveSquad { get; private set; }

    /// <summary>What the view shows: the squad, a base, or nothing in particular.</summary>
    public virtual Component? GetActiveComponent() => GetComponentOf(ViewMode);

    /// <summary>The same, but from the map it answers for the view below it.</summary>
    public Component? GetActiveStableComponent() =>
        ViewMode != ViewModes.Map ? GetActiveComponent()
        : MapView?.GetObjectNoLoad() is { } map ? map.PreviousView == ViewModes.Explore ? Play?.Squad : GetComponentOf(map.PreviousView)
        : null;

    public bool GetIsViewing(Component component) => ReferenceEquals(GetActiveComponent(), component);

    /// <summary>The list of the map that has something new.</summary>
    public UITab? GetNotifyingMapTab() => MapView?.GetObjectNoLoad() is not { } map ? null
        : map.MissionsTab?.GetHasNotifications() == true ? map.MissionsTab
        : map.BasesTab?.GetHasNotifications() == true ? map.BasesTab
        : null;

    public void SetViewMode(ViewModes mode, bool forceListeners = false)
    {
        if (mode != ViewMode)
        {
            if (ViewMode == ViewModes.Explore)
                SetActiveSquad(null);
            // A story that began over the map gives it back: that leads on to where it was opened.
            if (mode == ViewModes.Map && ViewMode != ViewModes.Cinematic)
                _previousView = ViewMode;
            _viewMode.Set(mode);
            World?.Effects?.PathDisplay?.Show(mode != ViewModes.Base);
            if (mode == ViewModes.Explore)
                SetActiveSquad(Play?.Squad);
            CommandUI?.GetObjectNoLoad()?.CloseCommandPanel();
            forceListeners = true;
        }
        ShowPanels();
        if (!forceListeners)
            return;
        OnViewModeChanged.Each(static listener => listener());
        if (GetActiveComponent() is { } active)
            onActiveChanged.Each(listener => listener(active));
    }

    public void BeginViewSegment(BaseSegment segment)
    {
        var isNew = !ReferenceEquals(ActiveSegment, segment);
        SetActiveSegment(segment);
        SetViewMode(ViewModes.Base, isNew);
    }

    /// <summary>What happened leads out of no wave, and not away from what the player reads or aims at. His own presses lead anywhere.</summary>
    public void LeadTo(BaseSegment segment)
    {
        if (!IsWatchingWave && !IsCovered && CommandUI?.GetObjectNoLoad() is not { Active: not null }
            && Play is not ({ AbilityManager.ActiveAbility: not null } or { PlacementManager.IsActive: true }))
            BeginViewSegment(segment);
    }

    /// <summary>What a press on a mission's plate does: it is paid, or leads to where the mission goes on.</summary>
    public void Follow(MissionInstanceV2 mission, Component pressed)
    {
        if (mission.System?.GetMissionIsClaimable(mission) == true)
            MissionPay.Take(mission);
        else if (!BeginViewBaseOf(mission, pressed) && !GoOut(mission))
            // The story keeps him in the base, where a hand shows each step.
            ShowToolAlert(mission.Mission.Display.Description, pressed.Transform);
    }

    /// <summary>Shows the base in which a mission is done. False where a squad is at it, or should be.</summary>
    /// <param name="pressed">May go with its list.</param>
    public bool BeginViewBaseOf(MissionInstanceV2 mission, Component pressed)
    {
        if (mission.Mission.DoneAt is not { } home)
            return false;
        if (GetIsViewing(home) && pressed.GetAbove<Canvas>() is { } canvas)
            ShowToolAlert("It is done right here.", canvas.ScreenRect((RectTransform)pressed.Transform).Center);
        BeginViewSegment(home);
        return true;
    }

    public void BeginViewSquad(Squad squad)
    {
        var isNew = !ReferenceEquals(ActiveSquad, squad);
        // The view would stay at what is read there.
        CloseCommandPanel();
        SetActiveSquad(squad);
        SetViewMode(ViewModes.Explore, isNew);
        // Whoever had looked away from it is back.
        _viewMode.Set(ViewMode);
        if (Play?.Camera is { IsFollowResting: true } camera)
            camera.CentreOnPoint();
    }

    /// <summary>Leads the view out to the squad, which walks for the mission. False while the story keeps it in the base.</summary>
    public bool GoOut(MissionInstanceV2? mission = null)
    {
        if (World is not { Squad: { } squad } || ViewMode != ViewModes.Explore && World.MissionSystemV2?.GetHasStartedExploring() == false)
            return false;
        BeginViewSquad(squad);
        // They may be on their way already.
        World.InstancedReticle?.Nod(squad.Position);
        if (mission is not null)
            squad.WalkFor(mission);
        return true;
    }

    public void SetActiveSegment(BaseSegment? segment)
    {
        var isOther = !ReferenceEquals(ActiveSegment, segment);
        if (ActiveSegment is { } old)
            WatcherList.Tell(_segmentListeners, old, static (listener, base_) => listener.RegisterActiveSegment(base_, false));
        _activeSegment.Set(segment);
        _lastSegment = segment ?? _lastSegment;
        if (ActiveSegment is { } active)
            WatcherList.Tell(_segmentListeners, active, static (listener, base_) => listener.RegisterActiveSegment(base_, true));
        SetActiveCamera();
        // What stands in another base, or would on its free ground, is out of sight. Panels for all bases stay open.
        if (ViewMode == ViewModes.Base && CommandUI?.GetObjectNoLoad() is { } host
            && (host.HeroEntity is MonoEntity { Segment: { } home } ? !ReferenceEquals(home, ActiveSegment) : isOther && host.Active is UIBuildPanel))
            host.CloseCommandPanel();
    }

    public void SetActiveSquad(Squad? squad)
    {
        if (ReferenceEquals(ActiveSquad, squad))
            return;
        ActiveSquad?.RegisterExploreActivation(false);
        ActiveSquad = squad;
        squad?.RegisterExploreActivation(true);
    }

    /// <summary>The squad went into a base, or came out of it.</summary>
    public virtual void RegisterActiveSegment(BaseSegment segment, bool enable)
    {
        if (enable ? _activeSegment.Value is not null : !ReferenceEquals(_activeSegment.Value, segment))
        {
            Log.Message("Attempted invalid segment activation");
            return;
        }
        if (!enable && ViewMode == ViewModes.Base)
            SetViewMode(ViewModes.Explore);
        SetActiveSegment(enable ? segment : null);
    }

    /// <summary>Opens the map, at what is new in it, or goes back from it.</summary>
    public void ToggleMap()
    {
        if (ViewMode == ViewModes.Map)
        {
            SetViewMode(MapView?.GetObjectNoLoad()?.PreviousView ?? _previousView);
            return;
        }
        // A game without a map would show nothing at all.
        if (MapView is null)
            return;
        GetNotifyingMapTab()?.AttemptNavigateToSelf();
        SetViewMode(ViewModes.Map);
    }

    public void ShowBases() => ShowMap(static map => map.BasesTab).Forget();
    public void ShowJournals() => ShowMap(static map => map.JournalsTab).Forget();

    /// <param name="wanted">The one that the player has in mind.</param>
    public void ShowMissions(MissionInstanceV2? wanted = null) => ShowMap(map =>
    {
        map.MissionsTab?.MissionsSelector?.Wanted = wanted;
        return map.MissionsTab;
    }).Forget();

    private async ValueTask ShowMap(Func<Menus.UIMapView, UITab?> chooseTab)
    {
        if (MapView is null)
            return;
        SetViewMode(ViewModes.Map);
        if (MapView is { } reference && await reference is { } map)
            chooseTab(map)?.AttemptNavigateToSelf();
    }

    private Component? GetComponentOf(ViewModes mode) => mode switch
    {
        ViewModes.Explore => ActiveSquad,
        ViewModes.Base => ActiveSegment,
        _ => null,
    };

    /// <summary>Every panel as the present view wants it. One that still has to load is shown when it comes.</summary>
    private void ShowPanels()
    {
        Show(ExplorePanel, ViewModes.Explore, static (panel, isOn, _) => panel.SceneObject.Active = isOn);
        Show(BasePanel, ViewModes.Base, static (panel, isOn, hub) =>
        {
            panel.SetBaseSegment(isOn ? hub.ActiveSegment : null);
            panel.SceneObject.Active = isOn;
        });
        Show(MapView, ViewModes.Map, static (map, isOn, hub) =>
        {
            if (isOn && !map.IsActive)
                map.PreviousView = hub._previousView;
            map.SetActive(isOn);
        });
        Show(CinematicView, ViewModes.Cinematic, static (panel, isOn, _) => panel.SceneObject.Active = isOn);
        if (CommonView is not null)
            CommonView.Active = ViewMode is not (ViewModes.Map or ViewModes.Cinematic);
        foreach (var colours in PanelColours)
            colours.SetColor(ViewMode == ViewModes.Explore ? colours.ExploreColor : colours.NormalColor);
    }

    private void Show<T>(CrossSceneReference<T>? reference, ViewModes mode, Action<T, bool, UIPlay> show) where T : Component
    {
        if (reference?.GetObjectNoLoad() is { } panel)
            show(panel, ViewMode == mode, this);
        else if (ViewMode == mode)
            reference?.ResolveObject(arrived =>
            {
                if (arrived.IsAlive() && this.IsAlive())
                    show(arrived, ViewMode == mode, this);
            });
    }
}
