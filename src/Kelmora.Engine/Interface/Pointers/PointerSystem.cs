using Kelmora.Engine.Devices;

namespace Kelmora.Engine.Interface;

/// <summary>
/// Tells the interface what fingers and mouse do, once a frame. An event goes to the nearest object, from what was hit
/// upwards, that handles its kind. One of these has to be live; the one switched on last does the work.
/// </summary>
[FrameOrder(EngineOrders.PointerEvents)]
public partial class PointerSystem : Component
{
    private const float ThresholdInches = 0.1f;
    private const int MouseButtons = 3;

    private static readonly List<PointerSystem> Live = [];

    private readonly PointerEvent[] _mouse = new PointerEvent[MouseButtons];
    private readonly List<PointerEvent> _fingers = [];
    private SceneObject? _selected;
    private InterfaceHit _underMouse;
    private (Vector2 Place, int Width, int Height, int Count) _seen = (default, 0, 0, -1);

    public PointerSystem()
    {
        for (var i = 0; i < MouseButtons; i++)
            _mouse[i] = new PointerEvent(-1 - i, (MouseButton)i);
    }

    /// <summary>A control is clicked, and will answer in a moment.</summary>
    public event Action<Control>? Clicked;

    public static PointerSystem? Current => Live.Count > 0 ? Live[^1] : null;

    /// <summary>How many pixels a press moves before it is a drag; a tenth of an inch of the screen until it is set.</summary>
    public int DragThreshold
    {
        get => field > 0 ? field : (int)MathF.Ceiling(ThresholdInches * InputState.DotsPerInch);
        set;
    }

    /// <summary>
    /// A press selects the control or <see cref="SelectionGround"/> it meets, or none; one on a <see cref="SelectionKeeper"/>
    /// changes nothing. Code may select anything. Gone once the object is destroyed.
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

    /// <summary>Whether the mouse or a finger is over an object or something below it, as last told.</summary>
    public bool IsOver(SceneObject thing)
    {
        foreach (var pointer in _fingers)
            if (pointer.Entered.Contains(thing))
                return true;
        return _mouse[0].Entered.Contains(thing);
    }

    /// <summary>Whether a press lasts that would drag an object, or does.</summary>
    internal bool IsHeld(SceneObject thing)
    {
        foreach (var pointer in _fingers)
            if (pointer.IsPressed && ReferenceEquals(pointer.DragTarget, thing))
                return true;
        foreach (var pointer in _mouse)
            if (pointer is { IsPressed: true, OperatesControls: true } && ReferenceEquals(pointer.DragTarget, thing))
                return true;
        return false;
    }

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

    /// <summary>Looks again only when the mouse or anything on a page has moved.</summary>
    private InterfaceHit FindUnderMouse()
    {
        var now = (InputState.MousePosition, InputState.ScreenWidth, InputState.ScreenHeight, PageChanges.Count);
        if (_seen == now)
            return _underMouse;
        var hit = InterfaceRay.FindFirst(InputState.MousePosition);
        Remember(hit, _seen.Place);
        _underMouse = hit;
        // The look itself may arrange what was out of place.
        _seen = now with { Count = PageChanges.Count };
        return _underMouse;
    }

    private void StepMouse()
    {
        var hit = FindUnderMouse();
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
            // The hand moves what lies under it, and what comes there counts at once. That is looked for, though nothing may have moved.
            _thing = null;
            _lastPress.Time = double.MinValue;
            _seen.Count = -1;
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
            Send<IPointerExitHandler>(left, pointer, static (handler, e) => handler.OnPointerExit(e));
        }
        if (over is null || entered.Count > 0 && ReferenceEquals(entered[0], over))
            return;
        var inside = 0;
        for (var at = over.Transform; at is not null; at = at.Parent)
            if (!entered.Contains(at.SceneObject))
                entered.Insert(inside++, at.SceneObject);
        for (var i = inside - 1; i >= 0 && i < entered.Count; i--)
            Send<IPointerEnterHandler>(entered[i], pointer, static (handler, e) => handler.OnPointerEnter(e));
    }
}
