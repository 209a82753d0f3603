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
public sealed class RectTransform : Transform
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

    // What of the interface sits on the object, so that walks over the page need no look-ups.
    internal Graphic? Graphic;
    internal CanvasGroup? Group;
    internal RectMask? Mask;
    internal LayoutGroup? Layout;
    internal FitToContent? Fit;
    internal bool IsLayoutWaiting;

    /// <summary>Lower left anchor, 0 to 1 of the parent's rectangle.</summary>
    public Vector2 AnchorMin
    {
        get => _anchorMin;
        set => Change(ref _anchorMin, value);
    }

    /// <summary>Upper right anchor, 0 to 1 of the parent's rectangle.</summary>
    public Vector2 AnchorMax
    {
        get => _anchorMax;
        set => Change(ref _anchorMax, value);
    }

    /// <summary>The point about which it is placed, turned and scaled, 0 to 1 of its own rectangle.</summary>
    public Vector2 Pivot
    {
        get => _pivot;
        set => Change(ref _pivot, value);
    }

    /// <summary>The pivot's place relative to the same point between the anchors.</summary>
    public Vector2 AnchoredPosition
    {
        get { Layouts.Settle(); return _anchoredPosition; }
        set => Change(ref _anchoredPosition, value);
    }

    /// <summary>How much larger it is than the space between its anchors; its size when they are one point.</summary>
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

    /// <summary>The lower left corner relative to the lower left anchor; the other corner stays.</summary>
    public Vector2 OffsetMin
    {
        get => AnchoredPosition - _pivot * _sizeDelta;
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>The upper right corner relative to the upper right anchor; the other corner stays.</summary>
    public Vector2 OffsetMax
    {
        get => AnchoredPosition + (Vector2.One - _pivot) * _sizeDelta;
        set => SetOffsets(OffsetMin, value);
    }

    /// <summary>The rectangle in its own space, whose origin is the pivot.</summary>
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

    /// <summary>The pivot's place in the parent's space; z is depth.</summary>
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

    /// <summary>Counts the changes of place and size, here and above.</summary>
    internal int PlacementVersion { get; private set; }

    /// <summary>Sets the size whatever the anchors are; the pivot stays where it is between them.</summary>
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

    /// <summary>Fixed at a point of the parent, by the same point of its own: (0, 1) is the upper left corner.</summary>
    public RectTransform At(Vector2 corner, Vector2 position, Vector2 size)
    {
        SetAnchors(corner, corner);
        Pivot = corner;
        SizeDelta = size;
        AnchoredPosition = position;
        return this;
    }

    /// <summary>Fills the parent up to these distances from its edges.</summary>
    public RectTransform Fill(float left = 0, float bottom = 0, float right = 0, float top = 0)
    {
        SetAnchors(Vector2.Zero, Vector2.One);
        SetOffsets(new(left, bottom), new(-right, -top));
        return this;
    }

    /// <summary>Lower left, upper left, upper right, lower right, in its own space.</summary>
    public void GetLocalCorners(Span<Vector3> corners)
    {
        var rect = Rect;
        corners[0] = new(rect.XMin, rect.YMin, 0);
        corners[1] = new(rect.XMin, rect.YMax, 0);
        corners[2] = new(rect.XMax, rect.YMax, 0);
        corners[3] = new(rect.XMax, rect.YMin, 0);
    }

    /// <summary>The same corners in the world.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        GetLocalCorners(corners);
        ref readonly var matrix = ref LocalToWorld;
        for (var i = 0; i < 4; i++)
            corners[i] = matrix.Point(corners[i]);
    }

    /// <summary>A point of this rectangle's space in the other's.</summary>
    public Vector3 PointTo(Transform other, Vector3 point) => other.WorldToLocal.Point(LocalToWorld.Point(point));

    /// <summary>The upright rectangle around this one in another's space.</summary>
    public Rect RectIn(Transform other)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        GetWorldCorners(corners);
        ref readonly var matrix = ref other.WorldToLocal;
        var min = new Vector2(float.PositiveInfinity);
        var max = new Vector2(float.NegativeInfinity);
        foreach (var corner in corners)
        {
            var point = matrix.Point(corner).AsVector2();
            min = Vector2.Min(min, point);
            max = Vector2.Max(max, point);
        }
        return Rect.FromMinMax(min, max);
    }

    /// <summary>Where a ray of the world meets the rectangle's plane, in its own space.</summary>
    public bool TryGetLocalPoint(in Ray ray, out Vector2 local)
    {
        ref readonly var toLocal = ref WorldToLocal;
        var origin = toLocal.Point(ray.Origin);
        var direction = toLocal.Direction(ray.Direction);
        local = default;
        if (direction.Z == 0)
            return false;
        local = (origin - direction * (origin.Z / direction.Z)).AsVector2();
        return true;
    }

    /// <summary>The rectangle as it is now, without asking layouts first; for the layouts themselves.</summary>
    internal Rect SettledRect
    {
        get
        {
            Resolve();
            return _rect;
        }
    }

    internal override void CopyPlacement(Transform source)
    {
        if (source is RectTransform other)
        {
            (_anchorMin, _anchorMax, _pivot) = (other._anchorMin, other._anchorMax, other._pivot);
            (_anchoredPosition, _sizeDelta, _depth) = (other._anchoredPosition, other._sizeDelta, other._depth);
        }
        LocalRotation = source.LocalRotation;
        LocalScale = source.LocalScale;
        MarkMoved();
    }

    /// <summary>A layout above gives it its place along one axis, counted from the parent's upper left corner.</summary>
    internal void PlaceInLayout(int axis, float start, float? size)
    {
        var (anchor, pivot) = axis == 0 ? (0, _pivot.X) : (1, _pivot.Y);
        var length = size ?? SettledRect.Size[axis];
        var at = axis == 0 ? start + length * pivot : -start - length * (1 - pivot);
        if (_anchorMin[axis] == anchor && _anchorMax[axis] == anchor && _anchoredPosition[axis] == at && _sizeDelta[axis] == length)
            return;
        _anchorMin[axis] = _anchorMax[axis] = anchor;
        _anchoredPosition[axis] = at;
        _sizeDelta[axis] = length;
        MarkMoved();
    }

    /// <summary>Takes a size along one axis, with the pivot where it was.</summary>
    internal void ResizeInLayout(int axis, float size)
    {
        var delta = size - SettledRect.Size[axis];
        if (delta == 0)
            return;
        _sizeDelta[axis] += delta;
        MarkMoved();
    }

    protected override void OnMoved()
    {
        _isStale = true;
        PlacementVersion++;
        PageChanges.Count++;
        if (Layout is not null)
            Layouts.MayHaveResized(this);
    }

    protected override void OnChildrenChanged()
    {
        PageChanges.Count++;
        Layouts.Mark(this);
    }

    protected override void OnParentChanged() => PageChanges.Count++;

    protected internal override void OnLiveChanged()
    {
        PageChanges.Count++;
        Layouts.MarkAbove(this);
    }

    protected internal override void OnComponentAdded(Component component)
    {
        switch (component)
        {
            case Graphic graphic:
                if (Graphic.IsAlive())
                    throw new InvalidOperationException($"{Name} has a graphic already: {Graphic.GetType().Name}.");
                Graphic = graphic;
                break;
            case CanvasGroup group:
                Group = group;
                break;
            case RectMask mask:
                Mask = mask;
                break;
            case LayoutGroup layout:
                Layout = layout;
                break;
            case FitToContent fit:
                Fit = fit;
                break;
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
