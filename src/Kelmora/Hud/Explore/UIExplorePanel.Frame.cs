/*
 * Brings the panel up to date after each frame by polling the squad, the world and the camera, so
 * nothing here waits for events from them. Each step reads its own part of the state and sets the
 * matching controls. The route must be updated before its icon, which follows the ribbon held in
 * _pathInstance. Three movements run on timers: the bottom bar, the route icon and the change
 * between lower panels. Without an active squad the controls keep their last state.
 */
using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Rendering;
using Kelmora.Units;

namespace Kelmora.Hud;

// What the panel updates in each frame.
public sealed partial class UIExplorePanel
{
    private const float BarDuration = 0.3f;
    private const float PanelDuration = 0.2f;
    private const float IconSpeed = 2000;
    /// <summary>
    /// Compared with squared distances, so it stands for a distance of 0.00001.
    /// </summary>
    private const float SamePlace = 1e-10f;

    private static readonly Vector2 Middle = new(0.5f);

    private TimedEvent _bottomBarPivotAnim;
    /// <summary>
    /// The ribbon borrowed from the path display. It is given back when the goal is lost or the
    /// panel is disabled.
    /// </summary>
    private PathDisplay.Instance? _pathInstance;

    protected override void OnEnable() => _bottomBarPivotAnim.Set();

    protected override void OnDisable() => World?.Effects?.PathDisplay?.ReturnInstance(ref _pathInstance);

    protected override void OnAfterFrame()
    {
        if (ActiveSquad is not { } squad)
            return;
        UpdateEnterButton();
        UpdateMission(squad);
        UpdateRoute(squad);
        UpdateRouteIcon(squad);
        UpdateBottomBar(squad);
        UpdateRespawn(squad);
        UpdatePanels();
    }

    /// <summary>Shows the button that enters a base while a lit base lies in the middle of the view.</summary>
    private void UpdateEnterButton()
    {
        // The middle of the view is projected onto the level plane at height 0, and the segment
        // there counts only if it is powered. EnterBaseMode prefers this segment to the others it
        // could enter.
        _hoverBaseSegment = Play?.Camera is { } camera
            && World?.GetBaseSegment(camera.Camera.ProjectViewportToWorld(Middle, Vector3.UnitY, 0)) is { IsPowered: true } segment ? segment : null;
        if (BtnEnterBaseSegment is not null)
            // The button is hidden while the open kit or a dialogue covers its place, or while an ability is being placed.
            BtnEnterBaseSegment.SceneObject.Active = _hoverBaseSegment is not null && Play?.AbilityManager?.ActiveAbility is null
                && PlayUI?.DialogueUI?.GetObjectNoLoad()?.GetIsSeen() != true && !Array.Exists(QSPanels, static kit => kit.IsExpanded);
    }

    /// <summary>Shows the mission of the squad. Without one, the next step is shown beside the button for missions.</summary>
    private void UpdateMission(Squad squad)
    {
        var mission = squad.Mission;
        // The row is filled only when the mission differs from the one it holds, which includes a
        // change to none.
        if (CurrentMission is not null && !ReferenceEquals(CurrentMission.Item, mission))
            CurrentMission.Initialise(mission);
        MissionSelectButton?.SceneObject.Active = mission is not null || MissionSelect?.HasValidItems() == true;
        // Also shown for a finished mission that the squad wasn't on, because its reward waits.
        MissionComplete?.Active = mission?.GetIsComplete() == true || World?.MissionSystemV2?.GetHasClaimableMissions() == true;
    }

    /// <summary>Shows a ribbon from the squad to the goal of its mission.</summary>
    private void UpdateRoute(Squad squad)
    {
        if (World?.Effects?.PathDisplay is not { } paths)
            return;
        // The goal is the location of the task that the mission gives the first soldier, or else
        // the squad's MissionWay. With no soldier or no goal, the ribbon goes back.
        if (squad.Soldiers is not [var hero, ..] || ((squad.MissionTask?.ResolveTask(hero) as ITaskLocation)?.Location ?? squad.MissionWay) is not { } goal)
        {
            paths.ReturnInstance(ref _pathInstance);
            return;
        }
        var place = squad.GetPosition();
        if (_pathInstance is not { } path)
        {
            _pathInstance = paths.CreateInstance(place, goal, PathWidth);
            return;
        }
        // The ribbon is marked for an update only when one of its ends has moved.
        if (Vector3.DistanceSquared(path.Source, place) < SamePlace && Vector3.DistanceSquared(path.Destination, goal) < SamePlace)
            return;
        path.Source = place;
        path.Destination = goal;
        paths.MarkInstanceDirty(path);
    }

    /// <summary>Shows an icon where the ribbon leaves the screen, while the squad does something else or drives.</summary>
    private void UpdateRouteIcon(Squad squad)
    {
        if (MissionAutoIcon is not { Parent: RectTransform area } icon)
            return;
        if (squad.MissionTask is null || squad.IsWalkingForMission || _pathInstance is not { } path || World?.Effects?.PathDisplay is not { } paths
            || CameraManager.FindMainCamera() is not { } camera || Canvas is not { } canvas || !FindExit(paths, path, camera, canvas, area, out var exit))
        {
            icon.SceneObject.Active = false;
            return;
        }
        // A hidden icon is put straight at the exit, while a visible one slides there. The test
        // must come before the icon is activated below, or it would slide in from its old place.
        if (!icon.SceneObject.Active)
            icon.LocalPosition = exit;
        else if (icon.LocalPosition != exit)
            icon.LocalPosition = MoveTowards(icon.LocalPosition, exit, IconSpeed * Clock.FrameTime);
        icon.SceneObject.Active = true;
    }

    private static bool FindExit(
        PathDisplay paths, PathDisplay.Instance path, Camera camera, Canvas canvas, RectTransform area, out Vector3 exit)
    {
        exit = default;
        var border = canvas.ScreenRect(area);
        // The edges are distances from the screen's borders, not coordinates. An area from 100 to
        // 1800 on a screen 1920 wide gives 100 and 120.
        var point = paths.GetEdgePoint(camera, path, new Edges(
            border.XMin, InputState.ScreenWidth - border.XMax, InputState.ScreenHeight - border.YMax, border.YMin));
        if (!point.IsValid || !canvas.ScreenToLocal(area, camera.WorldToScreen(point.Position).AsVector2(), out var local))
            return false;
        exit = new(local, 0);
        return true;
    }

    /// <summary>
    /// Goes one step along the line: with 100 to go and a step of 32, it covers 0.32 of the way.
    /// Within one step it returns the target itself, which also avoids a division by zero when both
    /// places are equal.
    /// </summary>
    private static Vector3 MoveTowards(Vector3 from, Vector3 to, float step) =>
        Vector3.Distance(from, to) is var distance && distance <= step ? to : from + (to - from) * (step / distance);

    /// <summary>Lets the bottom bar slide up when the hero gets a weapon.</summary>
    private void UpdateBottomBar(Squad squad)
    {
        if (RT_BottomBar is null)
            return;
        var isArmed = squad.Soldiers is [{ Weapon: not null }, ..];
        if (RT_BottomBar.SceneObject.Active != isArmed)
        {
            RT_BottomBar.SceneObject.Active = isArmed;
            if (isArmed)
                _bottomBarPivotAnim.Set();
        }
        if (!_bottomBarPivotAnim.IsSet)
            return;
        // The pivot falls from 1 to 0 and slows towards the end: after 0.15 seconds half the time
        // is left and the pivot is 0.25. Clamping makes the last value exactly 0, so the
        // comparison below can end the movement.
        var left = 1 - Scalar.Clamp01(_bottomBarPivotAnim.TimeSinceEvent / BarDuration);
        RT_BottomBar.Pivot = RT_BottomBar.Pivot with { Y = left * left };
        if (left == 0)
            _bottomBarPivotAnim.Clear();
    }

    private void UpdateRespawn(Squad squad)
    {
        var fallen = squad.GetMostDeadSoldier();
        if (RespawnGO is not null)
            RespawnGO.Active = fallen is not null;
        if (fallen is null)
        {
            // Nobody is left to bring back, so a question still open from RespawnForAdvert is
            // withdrawn.
            _respawnQuestion?.Hide();
            return;
        }
        RespawnText?.SetDynamic("Who", fallen.Name);
        RespawnText?.Push();
        // The slider shows the share of the respawn time that has passed since the soldier's hit
        // points last changed.
        RespawnSlider?.SetWithoutEvent(fallen.TimeSinceHitPointChange / ESoldier.RespawnDuration);
    }

    /// <summary>
    /// Grows the active panel while the previous one shrinks. After 0.1 of 0.2 seconds both have
    /// height 0.75; at the end they have 1 and 0. RegisterRequirePanel also calls this, so that a
    /// new panel starts flat rather than at its old height.
    /// </summary>
    private void UpdatePanels()
    {
        var lerp = Scalar.Clamp01(_previousPanel.TimeSinceEvent / PanelDuration);
        if (ActivePanel is { } active)
            SetHeight(active, 1 - (1 - lerp) * (1 - lerp));
        if (!_previousPanel.Value.IsAlive())
            return;
        SetHeight(_previousPanel.Value, 1 - lerp * lerp);
        if (lerp < 1)
            return;
        _previousPanel.Value.SceneObject.Active = false;
        // Only the panel is forgotten here. The time must run on, or the active panel would grow
        // again from nothing.
        _previousPanel.SetNoNotify(null);
    }

    private static void SetHeight(Component panel, float height) =>
        panel.Transform.LocalScale = panel.Transform.LocalScale with { Y = height };
}
