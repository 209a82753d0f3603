using Kelmora.Bases;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Input;
using Kelmora.Mathematics;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>Arrows at the edge of the view, to what lies beyond it.</summary>
[FrameOrder(FrameOrders.EdgeArrows)]
public sealed partial class UIArrowIndicator : UIIndicator
{
    /// <summary>The part of the area's size by which arrows keep from its edge.</summary>
    public const float Gutter = 0.05f;

    private const float FadeRate = 2;
    private const float Smoothing = 0.5f;
    private const float BobSeconds = 1.2f;
    private const float BobReach = 0.03f;

    /// <summary>How far an arrow may lie from its own place, as a share of the area's width.</summary>
    private const float FarthestAside = 0.2f;

    /// <summary>Points upwards. Each arrow is a copy beside it.</summary>
    public Graphic? Arrow;

    private readonly List<Instance> _instances = [];
    private readonly PlatesInFront _plates;

    /// <summary>One arrow.</summary>
    public sealed class Instance
    {
        public GenericTarget Target;

        /// <summary>Says anew in each frame where it leads.</summary>
        public TargetIndicator? Indicator;

        /// <summary>Of whoever shows it, on top of its own.</summary>
        public float Alpha = 1;

        public TimedEvent Creation = TimedEvent.Now;
        public Graphic? Graphic;

        /// <summary>Is pressed where the arrow rests, also while that is pulled away.</summary>
        public UIHitSurface? Rest;

        /// <summary>Where the target is, in pixels, and where the arrow points; both follow a little late.</summary>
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
    /// Whoever presses it sends the squad to where a mission points, or looks at the base that is meant. What is a base's own matter is
    /// only told.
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
        var point = !view.IsFor(arrow.Target) ? null : arrow.Target.Component is SplineBase path ? FollowPath(path, view, out direction)
            : arrow.Target.GetScreenPosition()?.AsVector2();
        if (point is not { } place)
        {
            arrow.ScreenDir = default;
            if (graphic.SceneObject.Active)
                graphic.SetAlphaGO(graphic.Color.A - FadeRate * Clock.FrameTime);
            return;
        }

        // The first time it is there at once, and does not fly in from a corner.
        arrow.ScreenPos = arrow.IsPlaced ? Vector2.Lerp(arrow.ScreenPos, place, Smoothing) : place;
        arrow.IsPlaced = true;
        if (view.Find(arrow.ScreenPos) is not { } info)
            return;
        arrow.ScreenDir = Vector2.Lerp(arrow.ScreenDir, direction ?? info.PositionN - new Vector2(0.5f), Smoothing);
        var edge = info.ClampWithGutter(Gutter);
        var home = view.Rect.Lerp(edge);
        var free = view.Plates.FindFreePlace(home, graphic.RectTransform.SizeDelta.X);
        // In a base it would point at the buttons below, and "Explore" is one of them; beside a wide panel, at something else.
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

    /// <summary>How far an arrow is pulled, which happens once in a while, and is short.</summary>
    private static float Bob(float age)
    {
        var phase = age / BobSeconds;
        phase -= MathF.Floor(phase);
        return MathF.Pow(phase * (1 - phase) * (1 - phase) / 0.15f, 8);
    }

    /// <summary>Where a path leaves the view, followed from the place of it that is nearest to the middle.</summary>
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

    /// <summary>What is the same for all arrows of a frame.</summary>
    private readonly record struct View(Camera Camera, Canvas Canvas, RectTransform Area, Rect Rect, UIPlay? Hud, PlatesInFront Plates)
    {
        /// <summary>
        /// Nobody sees the way behind a page or in a story, and the map shows by itself where things are. Over the houses of a base an
        /// arrow would seem to mean these, unless it does.
        /// </summary>
        public bool IsFor(GenericTarget target) => Hud is not ({ IsCovered: true } or { ViewMode: UIPlay.ViewModes.Map or UIPlay.ViewModes.Cinematic })
            && (Hud is not { ViewMode: UIPlay.ViewModes.Base, ActiveSegment: { } segment }
                || target.Component is MonoEntity { Segment: { } home } && home == segment
                || target.TryGetWorldPosition() is { } place && segment.Contains(place));

        public ScreePointInfo? Find(Vector2 screen) => GetScreenInfo(Canvas, Area, Rect, screen);
    }
}
