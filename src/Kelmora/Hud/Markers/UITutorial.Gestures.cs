using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Units;

namespace Kelmora.Hud;

// Finds where the finger is at a moment, and how hard it presses.
public sealed partial class UITutorial
{
    private const float DragSeconds = 3;

    /// <summary>How far the finger stays from the edge when the target lies beyond it, as a share of the area.</summary>
    private const float EdgeGutter = 0.15f;

    private Vector2 FindPosition(Instance step, Canvas canvas, RectTransform area, out float press)
    {
        press = 0;
        if (step.Targets.Length == 0)
            return InvalidPos;
        if (step.Behaviour == Behaviours.Drag)
            return FindDrag(step, canvas, area, out press);

        // The finger points to each target for one second, and presses once at the beginning.
        var now = TimedEvent.Clock;
        var second = MathF.Floor(now);
        press = 1 - MathF.Min(1, MathF.Abs(MathF.Cos(6.28f * MathF.Min(1, 0.5f + 1.5f * (now - second)))));
        var target = step.Targets[(int)second % step.Targets.Length];
        if (Locate(target) is not { } screen || Find(canvas, area, screen.AsVector2()) is not { } info)
            return InvalidPos;
        if (step.Behaviour == Behaviours.None && FreeArea is { } free && IsOnLand(target) && !UIArrowIndicator.IsWithin(canvas, free, screen.AsVector2()))
            return InvalidPos;
        return step.Behaviour == Behaviours.MoveTo && info.Activation > 0 ? info.ClampWithGutter(EdgeGutter) : info.PositionN;
    }

    private static Vector2 FindDrag(Instance step, Canvas canvas, RectTransform area, out float press)
    {
        press = 1;
        var age = step.lastUpdate.TimeSinceEvent - IdleSeconds;
        if (age <= 0)
            return InvalidPos;
        var cycle = (int)(age / DragSeconds);
        var time = age - DragSeconds * cycle;
        var count = step.Targets.Length;
        // With two targets, the finger always drags from the first to the second.
        var first = count >= 3 ? cycle % count : 0;
        if (time >= 2 || Locate(step.Targets[first]) is not { } from || Locate(step.Targets[(first + 1) % count]) is not { } to)
            return InvalidPos;
        press = Scalar.Clamp01(2 * (1 - MathF.Abs(time - 1)));
        press *= press;
        return Find(canvas, area, Vector3.Lerp(from, to, Scalar.Clamp01(time - 0.5f)).AsVector2())?.PositionN ?? InvalidPos;
    }

    /// <summary>
    /// The place of a target on the screen. Null for a part of the interface that is hidden or can't be pressed now, because something
    /// else may be shown in its place.
    /// </summary>
    private static Vector3? Locate(GenericTarget target) =>
        (target.Component as Transform ?? (target.Component as Component)?.Transform) is RectTransform part
            && !(part.SceneObject.IsLive && CanvasGroup.IsInteractableAt(part)) ? null : target.GetScreenPosition();

    private static bool IsOnLand(GenericTarget target) => (target.Component as Component)?.Transform is not RectTransform;

    private static UIArrowIndicator.ScreePointInfo? Find(Canvas canvas, RectTransform area, Vector2 screen) =>
        UIArrowIndicator.GetScreenInfo(canvas, area, area.Rect, screen);
}
