using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Gui;

/// <summary>
/// A frame that the player can drag open and closed. Drags in other directions are passed to the next such frame above.
/// </summary>
public class GUITabManagerDraggable : GUITabManager, IDragHandler, IEndDragHandler
{
    // The speed from which on a drag counts as a fling, in units per second.
    private const float VelCrit = 1000;

    // How quickly the measured speed follows the pointer: the higher, the quicker.
    private const float Responsiveness = 60;

    private const float OpenShare = 0.6f;
    private const float ResumeAt = 0.06f;
    private const float ShutHeadStart = 0.07f;

    private float _dragTime = -1;

    /// <param name="direction">1 for a drag downwards, -1 for one upwards, 0 for any.</param>
    public bool GetIsDraggable(int direction)
    {
        if (Open == default || Entry is not null)
            return false;
        if (direction == 0)
            return true;
        var isAlongOpening = Open.X + Open.Y >= 0 == direction >= 0;
        return Active is null ? !isAlongOpening : isAlongOpening;
    }

    /// <summary>Lengthens the time in which letting go leaves the frame open, by some seconds.</summary>
    public void DelayDragAllow(float seconds) => _dragTime += seconds;

    public virtual void OnDrag(PointerEvent pointer)
    {
        var direction = Active is not null ? 0 : pointer.Delta.Y <= 0 ? 1 : -1;
        if (!GetIsDraggable(direction))
        {
            if (Transform.Parent?.SceneObject.GetAbove<GUITabManagerDraggable>() is { } above)
                pointer.HandDragTo(above.SceneObject);
            return;
        }
        if (Active is null)
            TabOfButton(pointer.Selected)?.AttemptNavigateToSelf();
        if (Active is null || Frame.Parent is not RectTransform parent || GetAbove<Canvas>() is not { } canvas)
            return;
        if (!IsDragging)
        {
            velocity = default;
            _dragTime = Clock.Time;
        }

        if (canvas.ScreenToLocal(parent, pointer.Position, out var now) && canvas.ScreenToLocal(parent, pointer.Position - pointer.Delta, out var before))
            Pull(pointer, parent.Rect, now, now + (before - now) * new Vector2(Open.X != 0 ? 1 : 0, Open.Y != 0 ? 1 : 0));
    }

    public virtual void OnEndDrag(PointerEvent pointer)
    {
        if (!IsDragging)
            return;
        var open = dragOpen;
        dragOpen = -1;
        if (Active is not { } tab)
            return;
        var speed = Vector2.Dot(velocity, Open);
        if (Clock.Time >= _dragTime && speed <= VelCrit && (open < OpenShare || speed < -VelCrit))
        {
            RevertToEntry();
            if (!tab.IsActive)
                tab.Delay(-ShutHeadStart);
            return;
        }
        // The frame goes on opening from where it is.
        LastActive = null;
        if (open < 1)
            tab.Delay(tab.TimeSinceActivation - ResumeAt);
    }

    /// <summary>Moves the frame so that the pointer keeps its place on it.</summary>
    private void Pull(PointerEvent pointer, Rect parent, Vector2 now, Vector2 before)
    {
        var layout = new LayoutValues(Frame);
        var (opened, shut) = (GetArrangement(Active), GetArrangement(Entry));
        var place = layout.Within(parent).Unlerp(before);
        var (whenOpen, whenShut) = (opened.Within(parent).Lerp(place), shut.Within(parent).Lerp(place));
        var axis = whenOpen - whenShut;
        var length = MathF.Max(axis.LengthSquared(), 1e-5f);
        var share = Vector2.Dot(now - whenShut, axis) / length;
        dragOpen = Scalar.Clamp01(share);
        var time = MathF.Max(Clock.UnscaledFrameTime, 1e-5f);
        velocity = Vector2.Lerp(velocity, (now - before) / time, 1 - MathF.Exp(-Responsiveness * time));

        if (share > 1)
        {
            layout.MoveTo(opened, Open, 1);
            layout.Apply(Frame);
            // When the frame is fully open, a drag that would open it further scrolls the list in the tab.
            if (Vector2.Dot(now - before, Open) > 0 && InputState.Touches.Length <= 1 && Active?.SceneObject.GetBelow<ScrollView>() is { } list)
            {
                dragOpen = -1;
                pointer.HandDragTo(list.SceneObject);
            }
            return;
        }
        share = MathF.Max(share, 0);
        var last = Scalar.Clamp01(Vector2.Dot(before - whenShut, axis) / length);
        if (share > last && last < 1)
            layout.MoveTo(opened, Open, 1 - (1 - share) / (1 - last));
        else if (share < last && last > 0)
            layout.MoveTo(shut, Open, 1 - share / last);
        layout.Apply(Frame);
    }

    /// <summary>The part of a parent of size 1 that a rectangle covers.</summary>
    protected static float ComputeArea(Rect offset, Rect anchor)
    {
        var size = Vector2.Clamp(anchor.Max, Vector2.Zero, Vector2.One) - Vector2.Clamp(anchor.Min, Vector2.Zero, Vector2.One) + offset.Size;
        return MathF.Max(size.X * size.Y, 0);
    }

    private UITab? TabOfButton(SceneObject? selected)
    {
        foreach (var tab in Tabs)
            if (selected is not null && tab.TabConfig.Button is { } button && ReferenceEquals(button.SceneObject, selected))
                return tab;
        return null;
    }
}
