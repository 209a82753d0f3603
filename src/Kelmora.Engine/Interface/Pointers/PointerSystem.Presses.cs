using Kelmora.Engine.Devices;

namespace Kelmora.Engine.Interface;

partial class PointerSystem
{
    private (double Time, Vector2 Place, SceneObject? Target) _lastPress = (double.MinValue, default, null);

    /// <summary>
    /// A press on the place of the last one, so soon after it, is the other half of a double click: what it meets there by now was
    /// not meant, and does not hear of it. One that clicked nothing, or pulled something along, has no other half. 0 until it is
    /// set: then each press counts.
    /// </summary>
    public float DoubleClickSeconds { get; set; }

    /// <summary>Whether another thing lay there when the hand began.</summary>
    private bool IsMeantForOther(PointerEvent pointer)
    {
        if (!pointer.OperatesControls)
            return false;
        var target = FindHandler<IPointerClickHandler>(pointer.Hit.Object) ?? pointer.Hit.Object;
        if (Clock.UnscaledNow - _lastPress.Time < DoubleClickSeconds && !ReferenceEquals(target, _lastPress.Target)
            && IsClose(pointer.Position, _lastPress.Place))
            return true;
        _lastPress = (Clock.UnscaledNow, pointer.Position, target);
        return false;
    }

    private bool IsClose(Vector2 place, Vector2 other) => Vector2.Distance(place, other) <= 2 * DragThreshold;

    /// <summary>What the last press met does something else by now: the other half of a double click is not for that either.</summary>
    public void SpendPress() => _lastPress.Target = null;

    /// <summary>The next press counts, whatever it meets.</summary>
    public void ForgetPress() => _lastPress.Time = double.MinValue;

    private void Press(PointerEvent pointer)
    {
        if (IsMeantForOther(pointer))
            return;
        var hit = pointer.Hit.Object;
        pointer.IsPressed = true;
        pointer.HadFocus = InputState.HasFocus;
        pointer.IsDragging = false;
        pointer.IsUsed = false;
        pointer.UsesDragThreshold = true;
        pointer.PressPosition = pointer.Position;
        pointer.Delta = default;
        pointer.PressHit = pointer.Hit;
        pointer.PressTarget = FindHandler<IPointerDownHandler>(hit);
        pointer.PressedClickHandler = pointer.ClickTarget = FindHandler<IPointerClickHandler>(hit);
        pointer.DragTarget = FindHandler<IDragHandler>(hit);
        if (hit?.GetAbove<SelectionKeeper>() is null)
            Selected = FindSelectable(hit);
        if (pointer.PressTarget is null)
            pointer.PressTarget = pointer.ClickTarget;
        Send<IPointerDownHandler>(pointer.PressTarget, pointer, static (handler, e) => handler.OnPointerDown(e));
    }

    private void Drag(PointerEvent pointer)
    {
        if (!pointer.IsPressed || pointer.Delta == default || !pointer.DragTarget.IsAlive())
            return;
        if (!pointer.IsDragging)
        {
            var way = pointer.Position - pointer.PressPosition;
            var free = pointer.UsesDragThreshold ? DragThreshold : 0;
            if (way.Length() < free)
                return;
            pointer.IsDragging = true;
            // A press that pulls something else along is no longer a press.
            if (!ReferenceEquals(pointer.PressTarget, pointer.DragTarget))
                EndPress(pointer);
            pointer.IsUsed = false;
            pointer.FirstDragStart = pointer.PressPosition + way.Unit() * free;
            var target = pointer.DragTarget;
            Send<IBeginDragHandler>(target, pointer, static (handler, e) => handler.OnBeginDrag(e));
            pointer.FirstDragStart = null;
            // Who was handed the drag has had this motion.
            if (!ReferenceEquals(pointer.DragTarget, target))
                return;
        }
        pointer.IsUsed = false;
        Send<IDragHandler>(pointer.DragTarget, pointer, static (handler, e) => handler.OnDrag(e));
    }

    private static void EndPress(PointerEvent pointer)
    {
        var target = pointer.PressTarget;
        pointer.PressTarget = pointer.ClickTarget = null;
        pointer.IsUsed = false;
        Send<IPointerUpHandler>(target, pointer, static (handler, e) => handler.OnPointerUp(e));
    }

    private void Release(PointerEvent pointer, bool mayClick)
    {
        if (!pointer.IsPressed)
            return;
        pointer.IsPressed = false;
        var click = mayClick && IsOverPressed(pointer) ? pointer.ClickTarget : null;
        if (!IsClose(pointer.Position, pointer.PressPosition) || click is null && pointer.PressedClickHandler is not null)
            ForgetPress();
        EndPress(pointer);
        pointer.IsUsed = false;
        if (pointer.OperatesControls && click.IsAlive() && click.Get<Control>() is { IsLive: true, IsInteractable: true } control)
            Current?.Clicked?.Invoke(control);
        Send<IPointerClickHandler>(click, pointer, static (handler, e) => handler.OnPointerClick(e));
        if (pointer.IsDragging)
        {
            pointer.IsUsed = false;
            Send<IEndDragHandler>(pointer.DragTarget, pointer, static (handler, e) => handler.OnEndDrag(e));
        }
        pointer.IsDragging = false;
        pointer.DragTarget = null;
        pointer.PressedClickHandler = null;
    }

    /// <summary>A hand that kept still means what it pressed, also when that has moved on by now, but not when its page has closed.</summary>
    private bool IsOverPressed(PointerEvent pointer) =>
        Vector2.Distance(pointer.Position, pointer.PressPosition) < DragThreshold && pointer.ClickTarget.IsAlive() && InterfaceRay.TakesHits(pointer.ClickTarget.Transform)
        || (pointer.PressedClickHandler is { } handler
            ? ReferenceEquals(FindHandler<IPointerClickHandler>(pointer.Hit.Object), handler)
            : pointer.PressHit.Object is { } pressed && IsWithin(pointer.Hit.Object, pressed));

    private void Cancel(PointerEvent pointer)
    {
        Release(pointer, mayClick: false);
        Hover(pointer, null);
    }
}
