using Kelmora.Bases;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Input;
using Kelmora.Mathematics;
using Kelmora.Missions;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>Arrows at the edge of the view, which point to targets beyond it.</summary>
[FrameOrder(FrameOrders.EdgeArrows)]
public sealed partial class UIArrowIndicator : UIIndicator
{
    /// <summary>The distance of the arrows from the edge, as a share of the area's size.</summary>
    public const float Gutter = 0.05f;

    private const float FadeRate = 2;
    private const float Smoothing = 0.5f;
    private const float BobSeconds = 1.2f;
    private const float BobReach = 0.03f;

    /// <summary>
    /// How far an arrow may be moved away from a plate, as a share of the area's width. Beyond that the arrow is hidden.
    /// </summary>
    private const float FarthestAside = 0.2f;

    /// <summary>The template of an arrow, which points upwards.</summary>
    public Graphic? Arrow;

    private readonly List<Instance> _instances = [];
    private readonly PlatesInFront _plates;

    /// <summary>One arrow.</summary>
    public sealed class Instance
    {
        public GenericTarget Target;

        /// <summary>The marks whose goal the arrow points to; null for a fixed target.</summary>
        public TargetIndicator? Indicator;

        /// <summary>An opacity set by the owner, which is multiplied with that of the arrow.</summary>
        public float Alpha = 1;

        public TimedEvent Creation = TimedEvent.Now;
        public Graphic? Graphic;

        /// <summary>The area for clicks, which stays in place while the arrow moves.</summary>
        public UIHitSurface? Rest;

        /// <summary>
        /// The place of the target in pixels, smoothed over time. <see cref="ScreenDir"/> is the direction of the arrow.
        /// </summary>
        public Vector2 ScreenPos;
        public Vector2 ScreenDir;

        internal bool IsPlaced;
    }

    public UIArrowIndicator() => _plates = new(this);

    public Instance CreateTarget(GenericTarget target)
    {
        var arrow = new Instance { Target = target, Graphic = Arrow?.Instantiate(Arrow.Transform.Parent, enable: true) };
        arrow.Graphic?.SetAlphaGO(0);
        arrow.Rest = arrow.Graphic?.SceneObject.GetBelow<UIHitSurface>(includeOff: true);
        if (arrow.Graphic?.Get<Button>() is { } button)
            button.Clicked += () => Follow(arrow, button.Transform);
        _instances.Add(arrow);
        SceneObject.Active = true;
        return arrow;
    }

    public Instance CreateTarget(TargetIndicator indicator)
    {
        var arrow = CreateTarget(indicator.Goal);
        arrow.Indicator = indicator;
        return arrow;
    }

    public void RemoveTarget(Instance? arrow)
    {
        if (arrow is null || !_instances.Remove(arrow))
            return;
        arrow.Graphic?.SceneObject.Destroy();
        if (_instances.Count == 0)
            SceneObject.Active = false;
    }

    public void RemoveTarget(ref Instance? arrow)
    {
        RemoveTarget(arrow);
        arrow = null;
    }

    /// <summary>The places of the targets to which the player is pointed in the present view by this mission, or by none.</summary>
    public IEnumerable<Vector3> GetPlaces(MissionInstanceV2? mission)
    {
        var hud = UIPlay.Instance;
        foreach (var arrow in _instances)
            if (arrow.Target.Component is not SplineBase && IsWanted(arrow, hud) && arrow.Target.TryGetWorldPosition() is { } place
                && (mission?.GetIsPointingAt(arrow.Target) == true || hud?.World?.MissionSystemV2?.FindPointingAt(arrow.Target) is null))
                yield return place;
    }

    protected override void OnAfterFrame()
    {
        if (CameraManager.FindMainCamera() is not { } camera || Canvas is not { } canvas || Transform.Parent is not RectTransform area)
            return;
        var rect = area.Rect;
        var hud = UIPlay.Instance;
        _plates.Update();
        foreach (var arrow in _instances)
            if (arrow.Graphic is { } graphic)
                Update(arrow, graphic, new(camera, canvas, area, rect, hud, _plates));
    }

    /// <summary>
    /// Called when the player clicks an arrow. Sends the squad to the goal of a mission, or shows the base that the arrow points
    /// to. For other targets, only a hint is shown.
    /// </summary>
    private static void Follow(Instance arrow, Transform button)
    {
        if (UIPlay.Instance is not { World: { } world } hud)
            return;
        if (world.MissionSystemV2?.FindPointingAt(arrow.Target) is { } mission && hud.GoOut(mission))
            return;
        if (arrow.Target.Component is BaseSegment { IsPowered: true } segment && !hud.GetIsViewing(segment))
            hud.BeginViewSegment(segment);
        else
            hud.ShowToolAlert("That way.", button);
    }

    private static void Update(Instance arrow, Graphic graphic, in View view)
    {
        if (arrow.Indicator is { } indicator)
            arrow.Target = indicator.Goal;
        Vector2? direction = null;
        var point = !IsWanted(arrow, view.Hud) ? null : arrow.Target.Component is SplineBase path ? FollowPath(path, view, out direction)
            : arrow.Target.GetScreenPosition()?.AsVector2();
        if (point is not { } place)
        {
            arrow.ScreenDir = default;
            if (graphic.SceneObject.Active)
                graphic.SetAlphaGO(graphic.Color.A - FadeRate * Clock.FrameTime);
            return;
        }

        // In the first frame the arrow starts at its place, instead of moving there from a corner.
        arrow.ScreenPos = arrow.IsPlaced ? Vector2.Lerp(arrow.ScreenPos, place, Smoothing) : place;
        arrow.IsPlaced = true;
        if (view.Find(arrow.ScreenPos) is not { } info)
            return;
        arrow.ScreenDir = Vector2.Lerp(arrow.ScreenDir, direction ?? info.PositionN - new Vector2(0.5f), Smoothing);
        var edge = info.ClampWithGutter(Gutter);
        var home = view.Rect.Lerp(edge);
        var free = view.Plates.FindFreePlace(home, graphic.RectTransform.SizeDelta.X);
        // In the view of a base, an arrow at the lower edge would seem to point at the buttons there. Far from its own place it
        // would point at something else.
        var isHidden = view.Hud is { ViewMode: UIPlay.ViewModes.Base } && edge.Y < 2 * Gutter || arrow.Indicator is { IsIconSeen: true }
            || !(free is { } aside && Vector2.Distance(aside, home) <= FarthestAside * view.Rect.Width);
        graphic.SetAlphaGO(isHidden ? 0 : Scalar.Clamp01(info.Activation) * arrow.Alpha);
        if (info.Activation <= 0 || isHidden || arrow.ScreenDir == default)
            return;
        var size = view.Rect.Size;
        var way = Vector2.Normalize(arrow.ScreenDir);
        var pull = (size.X + size.Y) * BobReach * Bob(arrow.Creation.TimeSinceEvent);
        var anchor = view.Rect.Unlerp(free!.Value) - way / size * pull;
        graphic.RectTransform.SetAnchors(anchor, anchor);
        graphic.Transform.LocalRotation = Turn.Look(Vector3.UnitZ, new Vector3(way, 0));
        arrow.Rest?.RectTransform.AnchoredPosition = new(0, pull);
    }

    /// <summary>
    /// Whether an arrow is shown in the present view. Not while a page covers the land, during a cinematic or on the map. In the view
    /// of a base, only for targets in that base.
    /// </summary>
    private static bool IsWanted(Instance arrow, UIPlay? hud) =>
        hud is not ({ IsCovered: true } or { ViewMode: UIPlay.ViewModes.Map or UIPlay.ViewModes.Cinematic })
        && (hud is not { ViewMode: UIPlay.ViewModes.Base, ActiveSegment: { } segment }
            || arrow.Target.Component is MonoEntity { Segment: { } home } && home == segment
            || arrow.Target.TryGetWorldPosition() is { } place && segment.Contains(place))
        && !(arrow.Indicator is null && IsForLater(arrow.Target, hud));

    /// <summary>
    /// Whether a fixed target is a base that can wait, because the squad is on a mission out in the land.
    /// </summary>
    private static bool IsForLater(GenericTarget target, UIPlay? hud) =>
        target.Component is BaseSegment && hud?.World?.Squad?.Mission is { Mission.DoneAt: null } own && !own.GetIsComplete();

    /// <summary>How far an arrow is pulled back, for its short movement about once a second.</summary>
    private static float Bob(float age)
    {
        var phase = age / BobSeconds;
        phase -= MathF.Floor(phase);
        return MathF.Pow(phase * (1 - phase) * (1 - phase) / 0.15f, 8);
    }

    /// <summary>The point where a path leaves the view, seen from the place on it that is nearest to the middle.</summary>
    private static Vector2? FollowPath(SplineBase path, in View view, out Vector2? direction)
    {
        const int steps = 11;
        const float firstStep = 20;
        direction = null;
        Vector2? point = null;
        var walker = path.GetNearestPosition(path.InverseTransformPoint(view.Camera.ProjectViewportToWorld(new(0.5f), Vector3.UnitY, 0)));
        if (walker.Spline is null)
            return null;
        var step = firstStep;
        for (var i = 1; i <= steps; i++, step /= 2)
        {
            var ahead = walker;
            ahead.MoveForward(step);
            var screen = view.Camera.WorldToScreen(path.TransformPoint(ahead.GetPosition()));
            var isInView = screen.Z > 0 && view.Find(screen.AsVector2()) is { Activation: < 1 };
            if (!isInView && i < steps)
                continue;
            walker = ahead;
            if (point is { } last)
                direction = screen.AsVector2() - last;
            point = screen.AsVector2();
        }
        return point;
    }

    /// <summary>The values that all arrows of a frame share.</summary>
    private readonly record struct View(Camera Camera, Canvas Canvas, RectTransform Area, Rect Rect, UIPlay? Hud, PlatesInFront Plates)
    {
        public ScreePointInfo? Find(Vector2 screen) => GetScreenInfo(Canvas, Area, Rect, screen);
    }
}
