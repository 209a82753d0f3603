using Kelmora.Engine.Devices;

namespace Kelmora.Engine.Interface;

/// <summary>
/// Passes the input of fingers and mouse to the interface, once a frame. Each event goes to the object that was hit, or
/// else to the nearest object above it that handles such events. At least one of these components has to be live; if
/// there are several, the one enabled last is used.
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

    /// <summary>Raised when a control is clicked, just before the control itself is told.</summary>
    public event Action<Control>? Clicked;

    public static PointerSystem? Current => Live.Count > 0 ? Live[^1] : null;

    /// <summary>
    /// How many pixels a pressed pointer has to move to begin a drag. Until it is set, this is a tenth of an inch.
    /// </summary>
    public int DragThreshold
    {
        get => field > 0 ? field : (int)MathF.Ceiling(ThresholdInches * InputState.DotsPerInch);
        set;
    }

    /// <summary>
    /// The selected object, or null. A press selects the control or <see cref="SelectionGround"/> under the pointer, or
    /// nothing; a press on a <see cref="SelectionKeeper"/> changes nothing. Code can select any object.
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

    /// <summary>Whether an object, or anything below it, is selected.</summary>
    public bool IsSelectedWithin(SceneObject thing)
    {
        for (var at = Selected?.Transform; at is not null; at = at.Parent)
            if (ReferenceEquals(at.SceneObject, thing))
                return true;
        return false;
    }

    /// <summary>Whether the mouse or a finger is over an object or anything below it, as of the last frame.</summary>
    public bool IsOver(SceneObject thing)
    {
        foreach (var pointer in _fingers)
            if (pointer.Entered.Contains(thing))
                return true;
        return _mouse[0].Entered.Contains(thing);
    }

    /// <summary>Whether a press is going on that drags this object or can still begin to drag it.</summary>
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

    /// <summary>
    /// Finds the graphic under the mouse. The search is repeated only after the mouse or anything in the interface has
    /// moved.
    /// </summary>
    private InterfaceHit FindUnderMouse()
    {
        var now = (InputState.MousePosition, InputState.ScreenWidth, InputState.ScreenHeight, PageChanges.Count);
        if (_seen == now)
            return _underMouse;
        var hit = InterfaceRay.FindFirst(InputState.MousePosition);
        Remember(hit, _seen.Place);
        _underMouse = hit;
        // The search may itself have updated layouts, and so raised the count.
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
            // Hovering is reported for the left button's pointer only.
            if (i == 0)
                Hover(pointer, hit.Object);
            if (InputState.WentDown(pointer.Button))
                Press(pointer);
            Drag(pointer);
            // When the window loses the focus, all buttons count as released, but that must not cause a click.
            if (InputState.WentUp(pointer.Button))
                Release(pointer, mayClick: InputState.HasFocus || !pointer.HadFocus);
        }
        if (InputState.Wheel != default)
        {
            // The player himself has moved new content under the mouse, so it can be clicked at once. The search under
            // the mouse is repeated in the next frame in any case.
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

    /// <summary>
    /// Tells the objects that the pointer has left, the innermost first, and then those that it has entered, the
    /// outermost first.
    /// </summary>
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
