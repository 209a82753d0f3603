namespace Kelmora.Engine.Interface;

/// <summary>
/// Places an interface object as a rectangle within its parent's. The anchors are points of the parent's
/// rectangle as fractions of it; position and size are relative to them. Scale and rotation act about the pivot.
/// </summary>
/// <remarks>
/// With A0 and A1 the anchor points, the lower left corner lies at A0 + position - pivot * size delta and the
/// size is A1 - A0 + size delta. So a change of the pivot alone moves a rectangle with fixed anchors by its own
/// size and leaves a stretched one where it is. Reading a place or size first brings waiting layouts up to date.
/// </remarks>
public sealed partial class RectTransform : Transform
{
    private static readonly Vector2 Middle = new(0.5f, 0.5f);

    private Vector2 _anchorMin = Middle;
    private Vector2 _anchorMax = Middle;
    private Vector2 _pivot = Middle;
    private Vector2 _anchoredPosition;
    private Vector2 _sizeDelta = new(100, 100);
    private float _depth;
    private Vector2 _reference;
    private Rect _rect;
    private bool _isStale = true;

    // The interface components on the object, kept here so that they don't have to be searched for.
    internal Graphic? Graphic;
    internal CanvasGroup? Group;
    internal RectMask? Mask;
    internal LayoutGroup? Layout;
    internal FitToContent? Fit;
    internal Canvas? Canvas;
    internal bool IsLayoutWaiting;

    /// <summary>
    /// The time when the object last appeared or changed what a click on it does. Clicks right after that are ignored.
    /// </summary>
    internal double CameAt;

    /// <summary>The size of the rectangle when its layout was last computed.</summary>
    internal Vector2 ArrangedSize = new(float.NaN);

    /// <summary>The lower left anchor, as fractions from 0 to 1 of the parent's rectangle.</summary>
    public Vector2 AnchorMin
    {
        get => _anchorMin;
        set => Change(ref _anchorMin, value);
    }

    /// <summary>The upper right anchor, as fractions from 0 to 1 of the parent's rectangle.</summary>
    public Vector2 AnchorMax
    {
        get => _anchorMax;
        set => Change(ref _anchorMax, value);
    }

    /// <summary>
    /// The point about which the rectangle is placed, turned and scaled, as fractions from 0 to 1 of its own size.
    /// </summary>
    public Vector2 Pivot
    {
        get => _pivot;
        set => Change(ref _pivot, value);
    }

    /// <summary>
    /// The position of the pivot, relative to the point at the same fractions of the area between the anchors.
    /// </summary>
    public Vector2 AnchoredPosition
    {
        get { Layouts.Settle(); return _anchoredPosition; }
        set => Change(ref _anchoredPosition, value);
    }

    /// <summary>
    /// How much larger the rectangle is than the area between its anchors. When both anchors are the same point, this
    /// is its size.
    /// </summary>
    public Vector2 SizeDelta
    {
        get { Layouts.Settle(); return _sizeDelta; }
        set
        {
            if (_sizeDelta == value)
                return;
            Change(ref _sizeDelta, value);
            Layouts.MarkAbove(this);
        }
    }

    /// <summary>
    /// The lower left corner relative to the lower left anchor. Setting it leaves the upper right corner in place.
    /// </summary>
    public Vector2 OffsetMin
    {
        get => AnchoredPosition - _pivot * _sizeDelta;
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>
    /// The upper right corner relative to the upper right anchor. Setting it leaves the lower left corner in place.
    /// </summary>
    public Vector2 OffsetMax
    {
        get => AnchoredPosition + (Vector2.One - _pivot) * _sizeDelta;
        set => SetOffsets(OffsetMin, value);
    }

    /// <summary>The rectangle in its own space, where the pivot is at (0, 0).</summary>
    public Rect Rect
    {
        get
        {
            Layouts.Settle();
            Resolve();
            return _rect;
        }
    }

    public Vector2 Size => Rect.Size;

    /// <summary>The position of the pivot in the parent's space; z is the depth.</summary>
    public override Vector3 LocalPosition
    {
        get
        {
            Layouts.Settle();
            Resolve();
            return base.LocalPosition;
        }
        set
        {
            if (IsDestroyed)
                return;
            var place = LocalPosition;
            if (place == value)
                return;
            _anchoredPosition = value.AsVector2() - _reference;
            _depth = value.Z;
            MarkMoved();
        }
    }

    public override ref readonly Matrix LocalToWorld
    {
        get
        {
            Layouts.Settle();
            Resolve();
            return ref base.LocalToWorld;
        }
    }

    /// <summary>Rises with every change of the position or size of this transform or one above it.</summary>
    internal int PlacementVersion { get; private set; }

    /// <summary>Sets the size, whatever the anchors are. The pivot stays in place.</summary>
    public void SetSize(Vector2 size) => SizeDelta = size - (Rect.Size - _sizeDelta);

    public void SetWidth(float width) => SetSize(new(width, Rect.Height));
    public void SetHeight(float height) => SetSize(new(Rect.Width, height));

    public void SetAnchors(Vector2 min, Vector2 max)
    {
        AnchorMin = min;
        AnchorMax = max;
    }

    public void SetOffsets(Vector2 min, Vector2 max)
    {
        var size = max - min;
        SizeDelta = size;
        AnchoredPosition = min + size * _pivot;
    }

    /// <summary>
    /// Places the rectangle at a fixed point of its parent; (0, 1) is the upper left corner. The position is the
    /// distance from there to the same point of the rectangle itself.
    /// </summary>
    /// <param name="pivot">
    /// Another point about which the rectangle turns and grows; its position stays the same.
    /// </param>
    public RectTransform At(Vector2 corner, Vector2 position, Vector2 size, Vector2? pivot = null)
    {
        SetAnchors(corner, corner);
        Pivot = corner;
        SizeDelta = size;
        AnchoredPosition = position;
        return pivot is { } about ? WithPivot(about) : this;
    }

    /// <summary>Changes the pivot without moving the rectangle.</summary>
    public RectTransform WithPivot(Vector2 pivot)
    {
        var (min, max) = (OffsetMin, OffsetMax);
        Pivot = pivot;
        SetOffsets(min, max);
        return this;
    }

    /// <summary>Stretches the rectangle over its parent, up to these distances from the parent's edges.</summary>
    public RectTransform Fill(float left = 0, float bottom = 0, float right = 0, float top = 0)
    {
        SetAnchors(Vector2.Zero, Vector2.One);
        SetOffsets(new(left, bottom), new(-right, -top));
        return this;
    }

    /// <summary>The present rectangle without updating layouts first, for use by the layouts themselves.</summary>
    internal Rect SettledRect
    {
        get
        {
            Resolve();
            return _rect;
        }
    }

    private void Change(ref Vector2 field, Vector2 value)
    {
        if (field == value || IsDestroyed)
            return;
        field = value;
        MarkMoved();
    }

    private void Resolve()
    {
        if (!_isStale)
            return;
        _isStale = false;
        var parent = (Parent as RectTransform)?.SettledRect ?? default;
        var low = parent.Min + parent.Size * _anchorMin;
        var between = parent.Size * (_anchorMax - _anchorMin);
        var size = between + _sizeDelta;
        _rect = new Rect(-_pivot.X * size.X, -_pivot.Y * size.Y, size.X, size.Y);
        _reference = low + between * _pivot;
        Place(new Vector3(_reference + _anchoredPosition, _depth));
    }
}
