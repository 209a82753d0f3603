namespace Kelmora.Engine.Interface;

/// <summary>
/// Lets the player scroll content that is larger than the view. After a release the content keeps moving for a while,
/// and beyond its ends it springs back. It runs on unscaled time.
/// </summary>
public partial class ScrollView : Component, IBeginDragHandler, IDragHandler, IEndDragHandler, IScrollHandler
{
    // The share of its speed that the content still has one second after a release.
    private const float SpeedLeft = 0.135f;
    private const float SlowestSpeed = 1;

    // The share of the view's size by which content can at most be pulled beyond its end.
    private const float Give = 0.55f;
    private const float SpringSeconds = 0.1f;

    /// <summary>The rectangle that is scrolled.</summary>
    public RectTransform? Content;

    /// <summary>The rectangle through which the content is seen; null for the object itself.</summary>
    public RectTransform? View;

    public bool Horizontal;
    public bool Vertical = true;

    /// <summary>False to stop the content at its ends instead of letting it spring back.</summary>
    public bool IsElastic = true;

    /// <summary>The distance in units for each notch of the mouse wheel.</summary>
    public float WheelStep = 90;

    private PointerEvent? _pointer;
    private bool _isLetGo;
    private Vector2 _pointerStart;
    private Vector2 _contentStart;
    private Vector2 _before;
    private Vector2 _springSpeed;

    /// <summary>Raised whenever the content has moved, by the player or by code.</summary>
    public event Action? Moved;

    /// <summary>The speed of the content after a release, in units per second.</summary>
    public Vector2 Velocity { get; set; }

    public bool IsDragging => _pointer is not null;

    /// <summary>The rectangle of the view, in its own space.</summary>
    public Rect ViewBounds => Seen.Rect;

    /// <summary>The rectangle around the content, in the view's space.</summary>
    public Rect ContentBounds => Content is { } content ? content.RectIn(Seen) : default;

    /// <summary>
    /// How far the content is scrolled: 0 shows its lower end, 1 its upper end. Beyond this range while the player
    /// pulls it past an end.
    /// </summary>
    public float VerticalPosition
    {
        get => Normalized(1);
        set => Normalize(1, value);
    }

    private RectTransform Seen => View ?? (RectTransform)Transform;

    /// <summary>Stops all movement of the content.</summary>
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
