using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Menus;
using Kelmora.Missions;
using Kelmora.Units;

namespace Kelmora.Hud;

// The view that is on, and what it shows.
public partial class UIPlay
{
    private TimedEvent<ViewModes> _viewMode;
    private TimedEvent<BaseSegment> _activeSegment;
    private BaseSegment? _lastSegment;

    // The view to which the map returns, even if the map was not loaded when the player opened it.
    private ViewModes _previousView;

    public event Action? OnViewModeChanged;

    public ViewModes ViewMode => _viewMode.Value;
    public float TimeSinceViewMode => _viewMode.TimeSinceEvent;

    /// <summary>The base that the player views, or else the last one that he viewed; null before the first.</summary>
    public BaseSegment? ActiveSegment => _activeSegment.Value ?? _lastSegment;

    /// <summary>The squad that the player steers; null in all views but that of the squad.</summary>
    public Squad? ActiveSquad { get; private set; }

    /// <summary>What the view shows: the squad, a base, or null.</summary>
    public virtual Component? GetActiveComponent() => GetComponentOf(ViewMode);

    /// <summary>The same as <see cref="GetActiveComponent"/>, but with the map open, what the view below it shows.</summary>
    public Component? GetActiveStableComponent() =>
        ViewMode != ViewModes.Map ? GetActiveComponent()
        : MapView?.GetObjectNoLoad() is { } map ? map.PreviousView == ViewModes.Explore ? Play?.Squad : GetComponentOf(map.PreviousView)
        : null;

    public bool GetIsViewing(Component component) => ReferenceEquals(GetActiveComponent(), component);

    /// <summary>The tab of the map that has a notification; null when none has.</summary>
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
            // After a cinematic that began over the map, the map still returns to the view before it.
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

    /// <summary>
    /// Shows a base because of an event. Not while the player watches a wave, reads a panel, or aims or places something.
    /// </summary>
    public void LeadTo(BaseSegment segment)
    {
        if (!IsWatchingWave && !IsCovered && CommandUI?.GetObjectNoLoad() is not { Active: not null }
            && Play is not ({ AbilityManager.ActiveAbility: not null } or { PlacementManager.IsActive: true }))
            BeginViewSegment(segment);
    }

    /// <summary>
    /// Called when the player clicks a mission. Takes the reward of a finished mission; otherwise leads to where the mission goes
    /// on.
    /// </summary>
    public void Follow(MissionInstanceV2 mission, Component pressed)
    {
        if (mission.System?.GetMissionIsClaimable(mission) == true)
            MissionPay.Take(mission);
        else if (!BeginViewBaseOf(mission, pressed) && !GoOut(mission))
            // Early in the story the player can't leave the base, so only the mission's description is shown.
            ShowToolAlert(mission.Mission.Display.Description, pressed.Transform);
    }

    /// <summary>Shows the base in which a mission is done. False for a mission that needs a squad.</summary>
    /// <param name="pressed">The clicked control. It may be gone after the view has changed.</param>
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
        // An open panel would keep the camera in its place.
        CloseCommandPanel();
        SetActiveSquad(squad);
        SetViewMode(ViewModes.Explore, isNew);
        // Setting the same view again restarts its time, which tells listeners that the player is back.
        _viewMode.Set(ViewMode);
        if (Play?.Camera is { IsFollowResting: true } camera)
            camera.CentreOnPoint();
    }

    /// <summary>Shows the squad, and lets it walk for a mission. False while the story keeps the player in the base.</summary>
    public bool GoOut(MissionInstanceV2? mission = null)
    {
        if (World is not { Squad: { } squad } || ViewMode != ViewModes.Explore && World.MissionSystemV2?.GetHasStartedExploring() == false)
            return false;
        BeginViewSquad(squad);
        // The squad may be on its way already, so a mark shows where it is.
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
        // Closes the panel of an entity in another base, and the list of buildings when the base changes. Panels that serve all
        // bases stay open.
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

    /// <summary>Called when the squad enters or leaves a base.</summary>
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

    /// <summary>Opens the map at the tab with a notification, or returns from it.</summary>
    public void ToggleMap()
    {
        if (ViewMode == ViewModes.Map)
        {
            SetViewMode(MapView?.GetObjectNoLoad()?.PreviousView ?? _previousView);
            return;
        }
        // Without a map, the view would show nothing.
        if (MapView is null)
            return;
        GetNotifyingMapTab()?.AttemptNavigateToSelf();
        SetViewMode(ViewModes.Map);
    }

    public void ShowBases() => ShowMap(static map => map.BasesTab).Forget();
    public void ShowJournals() => ShowMap(static map => map.JournalsTab).Forget();

    /// <param name="wanted">The mission that the list shows first.</param>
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

    /// <summary>
    /// Switches each panel on or off for the present view. A panel that still has to load is switched when it arrives.
    /// </summary>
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
