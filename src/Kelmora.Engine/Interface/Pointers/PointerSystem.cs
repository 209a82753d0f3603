using Kelmora.Engine.Devices;

namespace Kelmora.Engine.Interface;

/// <summary>
/// Tells the interface what fingers and mouse do, once a frame. An event goes to the nearest object, from what was hit
/// upwards, that handles its kind. One of these has to be live; the one switched on last does the work.
/// </summary>
[FrameOrder(-100)]
public class PointerSystem : Component
{
    private const float ThresholdInches = 0.1f;
    private const int MouseButtons = 3;

    private static readonly List<PointerSystem> Live = [];

    private readonly PointerEvent[] _mouse = new PointerEvent[MouseButtons];
    private readonly List<PointerEvent> _fingers = [];
    private SceneObject? _selected;

    public PointerSystem()
    {
        for (var i = 0; i < MouseButtons; i++)
            _mouse[i] = new PointerEvent(-1 - i, (MouseButton)i);
    }

    public static PointerSystem? Current => Live.Count > 0 ? Live[^1] : null;

    /// <summary>How many pixels a press moves before it is a drag.</summary>
    [NotAuthored] public int DragThreshold = 10;

    /// <summary>
    /// A press selects the control it meets, or none; code may select anything. Gone once the object is destroyed.
    /// </summary>
    public SceneObject? Selected
    {
        get => _selected.IsAlive() ? _selected : null;
        set
        {
            if (ReferenceEquals(_selected, value))
                return;
            var before = _selected;
            _selected = value;
            if (before.IsAlive())
                Tell(before, false);
            if (value.IsAlive() && ReferenceEquals(_selected, value))
                Tell(value, true);
        }
    }

    /// <summary>Whether an object or something below it is selected.</summary>
    public bool IsSelectedWithin(SceneObject thing)
    {
        for (var at = Selected?.Transform; at is not null; at = at.Parent)
            if (ReferenceEquals(at.SceneObject, thing))
                return true;
        return false;
    }

    protected override void OnCreate() => DragThreshold = (int)MathF.Ceiling(ThresholdInches * InputState.DotsPerInch);

    protected override void OnEnable() => Live.Add(this);

    protected override void OnDisable()
    {
        Live.Remove(this);
        foreach (var pointer in _mouse)
            Cancel(pointer);
        foreach (var pointer in _fingers)
            Cancel(pointer);
        _fingers.Clear();
    }

    protected override void OnFrame()
    {
        if (Current != this)
            return;
        StepMouse();
        StepFingers();
    }

    /// <summary>Calls all live handlers of a kind on an object; one that throws does not keep the others from it.</summary>
    internal static bool Send<T>(SceneObject? target, PointerEvent pointer, Action<T, PointerEvent> call) where T : class
    {
        if (!target.IsAlive())
            return false;
        var isHandled = false;
        for (var i = 0; i < target.ComponentList.Count; i++)
        {
            if (target.ComponentList[i] is not T handler || !target.ComponentList[i].IsLive)
                continue;
            isHandled = true;
            try { call(handler, pointer); }
            catch (Exception error) { Log.Exception(error); }
        }
        return isHandled;
    }

    /// <summary>The nearest object from here upwards with a live handler of a kind.</summary>
    public static SceneObject? FindHandler<T>(SceneObject? from) where T : class
    {
        for (var at = from?.Transform; at is not null; at = at.Parent)
            foreach (var component in at.SceneObject.ComponentList)
                if (component is T && component.IsLive)
                    return at.SceneObject;
        return null;
    }

    private void StepMouse()
    {
        var hit = InterfaceRay.FindFirst(InputState.MousePosition);
        for (var i = 0; i < MouseButtons; i++)
        {
            var pointer = _mouse[i];
            Move(pointer, InputState.MousePosition, hit);
            // The left button stands for the mouse where it only hovers.
            if (i == 0)
                Hover(pointer, hit.Object);
            if (InputState.WentDown(pointer.Button))
                Press(pointer);
            Drag(pointer);
            // A window that loses the focus lets all buttons go; that is no click.
            if (InputState.WentUp(pointer.Button))
                Release(pointer, mayClick: InputState.HasFocus || !pointer.HadFocus);
        }
        if (InputState.Wheel != default)
        {
            _mouse[0].Scroll = InputState.Wheel;
            Send<IScrollHandler>(FindHandler<IScrollHandler>(hit.Object), _mouse[0], static (handler, e) => handler.OnScroll(e));
            _mouse[0].Scroll = default;
        }
    }

    private void StepFingers()
    {
        foreach (ref readonly var touch in InputState.Touches)
        {
            var pointer = FindFinger(touch.FingerId);
            if (touch.Phase == TouchPhase.Began)
            {
                if (pointer is not null)
                    Cancel(pointer);
                else
                    _fingers.Add(pointer = new PointerEvent(touch.FingerId, MouseButton.Left));
                pointer.Position = touch.Position;
            }
            if (pointer is null)
                continue;
            var hit = touch.Phase == TouchPhase.Cancelled ? pointer.Hit : InterfaceRay.FindFirst(touch.Position);
            Move(pointer, touch.Position, hit);
            Hover(pointer, hit.Object);
            if (touch.Phase == TouchPhase.Began)
                Press(pointer);
            Drag(pointer);
            if (touch.IsDown)
                continue;
            Release(pointer, mayClick: touch.Phase == TouchPhase.Ended);
            Hover(pointer, null);
            _fingers.Remove(pointer);
        }
    }

    private PointerEvent? FindFinger(int fingerId)
    {
        foreach (var pointer in _fingers)
            if (pointer.PointerId == fingerId)
                return pointer;
        return null;
    }

    private static void Move(PointerEvent pointer, Vector2 position, InterfaceHit hit)
    {
        pointer.Delta = position - pointer.Position;
        pointer.Position = position;
        pointer.Hit = hit;
    }

    /// <summary>Tells the objects that the pointer left, from the inside out, and those it came over, from the outside in.</summary>
    private static void Hover(PointerEvent pointer, SceneObject? over)
    {
        var entered = pointer.Entered;
        for (var i = 0; i < entered.Count; i++)
        {
            if (entered[i].IsAlive() && IsWithin(over, entered[i]))
                continue;
            var left = entered[i];
            entered.RemoveAt(i--);
            pointer.IsUsed = false;
            Send<IPointerExitHandler>(left, pointer, static (handler, e) => handler.OnPointerExit(e));
        }
        if (over is null || entered.Count > 0 && ReferenceEquals(entered[0], over))
            return;
        var inside = 0;
        for (var at = over.Transform; at is not null; at = at.Parent)
            if (!entered.Contains(at.SceneObject))
                entered.Insert(inside++, at.SceneObject);
        for (var i = inside - 1; i >= 0 && i < entered.Count; i--)
        {
            pointer.IsUsed = false;
            Send<IPointerEnterHandler>(entered[i], pointer, static (handler, e) => handler.OnPointerEnter(e));
        }
    }

    private static bool IsWithin(SceneObject? thing, SceneObject above)
    {
        for (var at = thing?.Transform; at is not null; at = at.Parent)
            if (ReferenceEquals(at.SceneObject, above))
                return true;
        return false;
    }

    private void Press(PointerEvent pointer)
    {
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
        Selected = FindHandler<Control>(hit);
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
            Send<IBeginDragHandler>(pointer.DragTarget, pointer, static (handler, e) => handler.OnBeginDrag(e));
            pointer.FirstDragStart = null;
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

    private static void Release(PointerEvent pointer, bool mayClick)
    {
        if (!pointer.IsPressed)
            return;
        pointer.IsPressed = false;
        var click = mayClick && IsOverPressed(pointer) ? pointer.ClickTarget : null;
        EndPress(pointer);
        pointer.IsUsed = false;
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

    private static bool IsOverPressed(PointerEvent pointer) => pointer.PressedClickHandler is { } handler
        ? ReferenceEquals(FindHandler<IPointerClickHandler>(pointer.Hit.Object), handler)
        : pointer.PressHit.Object is { } pressed && IsWithin(pointer.Hit.Object, pressed);

    private static void Cancel(PointerEvent pointer)
    {
        Release(pointer, mayClick: false);
        Hover(pointer, null);
    }

    private static void Tell(SceneObject thing, bool isSelected)
    {
        for (var i = 0; i < thing.ComponentList.Count; i++)
        {
            if (thing.ComponentList[i] is not ISelectHandler handler)
                continue;
            try
            {
                if (isSelected)
                    handler.OnSelect();
                else
                    handler.OnDeselect();
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }
}
