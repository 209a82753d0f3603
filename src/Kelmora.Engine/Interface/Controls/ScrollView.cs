namespace Kelmora.Engine.Interface;

/// <summary>
/// Lets the player push content about that is larger than the view. It coasts when let go, gives way beyond its ends
/// and springs back. Runs on the unscaled clock, as pages do.
/// </summary>
public partial class ScrollView : Component, IBeginDragHandler, IDragHandler, IEndDragHandler, IScrollHandler
{
    // How much of its speed is left after a second of coasting.
    private const float SpeedLeft = 0.135f;
    private const float SlowestSpeed = 1;

    // The share of the view that content can be pulled beyond its end, however far the pointer goes.
    private const float Give = 0.55f;
    private const float SpringSeconds = 0.1f;

    /// <summary>What is moved.</summary>
    public RectTransform? Content;

    /// <summary>Where it is seen; the object itself until it is set.</summary>
    public RectTransform? View;

    public bool Horizontal;
    public bool Vertical = true;

    /// <summary>Off, it stops dead at its ends.</summary>
    public bool IsElastic = true;

    /// <summary>Units for each notch of the wheel.</summary>
    public float WheelStep = 90;

    private PointerEvent? _pointer;
    private bool _isLetGo;
    private Vector2 _pointerStart;
    private Vector2 _contentStart;
    private Vector2 _before;
    private Vector2 _springSpeed;

    /// <summary>The content was moved, by whatever.</summary>
    public event Action? Moved;

    /// <summary>Units per second.</summary>
    public Vector2 Velocity { get; set; }

    public bool IsDragging => _pointer is not null;

    /// <summary>The view, in its own space.</summary>
    public Rect ViewBounds => Seen.Rect;

    /// <summary>The content, in the view's space.</summary>
    public Rect ContentBounds => Content is { } content ? content.RectIn(Seen) : default;

    /// <summary>0 is the lower end, 1 the upper one; beyond while it is pulled over.</summary>
    public float VerticalPosition
    {
        get => Normalized(1);
        set => Normalize(1, value);
    }

    private RectTransform Seen => View ?? (RectTransform)Transform;

    /// <summary>Stops coasting and springing.</summary>
    public void StopMovement()
    {
        Velocity = _springSpeed = default;
        _isLetGo = false;
    }

    public virtual void OnBeginDrag(PointerEvent pointer)
    {
        if (!IsLive || Content is null || !pointer.OperatesControls || !TryLocate(pointer.DragStart, out _pointerStart))
            return;
        _pointer = pointer;
        _contentStart = _before = Content.AnchoredPosition;
        StopMovement();
    }

    public virtual void OnDrag(PointerEvent pointer)
    {
        if (_pointer != pointer || Content is null || !TryLocate(pointer.Position, out var at))
            return;
        var place = _contentStart + at - _pointerStart;
        var over = Overshoot(place - Content.AnchoredPosition);
        place += over;
        if (IsElastic)
            place -= new Vector2(Stretch(over.X, ViewBounds.Width), Stretch(over.Y, ViewBounds.Height));
        MoveTo(place);
    }

    public virtual void OnEndDrag(PointerEvent pointer)
    {
        if (_pointer != pointer)
            return;
        _pointer = null;
        _isLetGo = true;
    }

    public virtual void OnScroll(PointerEvent pointer)
    {
        if (Content is null)
            return;
        var step = new Vector2(-pointer.Scroll.X, -pointer.Scroll.Y) * WheelStep;
        if (!Vertical && Horizontal && step.X == 0)
            step.X = -step.Y;
        StopMovement();
        step += Overshoot(step);
        MoveTo(Content.AnchoredPosition + step);
    }

    protected override void OnDisable()
    {
        _pointer = null;
        StopMovement();
    }

    private float Normalized(int axis)
    {
        var (view, content) = (ViewBounds, ContentBounds);
        var hidden = content.Size[axis] - view.Size[axis];
        var before = view.Min[axis] - content.Min[axis];
        return hidden <= 0.001f ? before > 0 ? 1 : 0 : before / hidden;
    }

    private void Normalize(int axis, float value)
    {
        if (Content is null)
            return;
        var (view, content) = (ViewBounds, ContentBounds);
        var hidden = content.Size[axis] - view.Size[axis];
        var delta = view.Min[axis] - value * hidden - content.Min[axis];
        if (MathF.Abs(delta) < 0.01f)
            return;
        var place = Content.AnchoredPosition;
        place[axis] += delta;
        StopMovement();
        Content.AnchoredPosition = place;
        Moved?.Invoke();
    }

    private bool TryLocate(Vector2 screen, out Vector2 local)
    {
        local = default;
        return GetAbove<Canvas>() is { } canvas && canvas.ScreenToLocal(Seen, screen, out local);
    }
}
