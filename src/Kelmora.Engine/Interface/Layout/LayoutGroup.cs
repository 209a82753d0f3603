namespace Kelmora.Engine.Interface;

/// <summary>Arranges the objects directly below it, and tells the layout above how much space they need.</summary>
public abstract class LayoutGroup : Component, ILayoutElement
{
    private readonly LayoutWish?[] _wishes = new LayoutWish?[2];

    /// <summary>The free space along the edges.</summary>
    [Authored]
    public Edges Padding { get; set => Change(ref field, value); }

    /// <summary>The free space between neighbours: x between columns, y between rows.</summary>
    [Authored]
    public Vector2 Spacing { get; set => Change(ref field, value); }

    /// <summary>
    /// Where the content is placed when there is space left: 0 for left or top, 1 for right or bottom.
    /// </summary>
    [Authored]
    public Vector2 Alignment { get; set => Change(ref field, value); }

    public RectTransform RectTransform => (RectTransform)Transform;

    public LayoutWish? GetWish(int axis) => _wishes[axis];

    /// <summary>Adds up the wishes of the objects below on one axis.</summary>
    protected internal virtual void Measure(int axis) { }

    /// <summary>Places the objects below on one axis.</summary>
    protected internal virtual void Arrange(int axis) { }

    protected override void OnEnable() => Layouts.Mark(RectTransform);
    protected override void OnDisable() => Layouts.MarkAbove(Transform);

    /// <summary>Has the layout computed again before any position or size is next read.</summary>
    public void MarkLayout()
    {
        if (SceneObject is not null)
            Layouts.Mark(RectTransform);
    }

    protected void SetWish(int axis, LayoutWish wish) => _wishes[axis] = wish;

    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkLayout();
    }

    /// <summary>
    /// Whether an object below is arranged by the layout: it has to be live, and not set to be ignored.
    /// </summary>
    protected static bool TakesPart(Transform child, [NotNullWhen(true)] out RectTransform? rect)
    {
        rect = child as RectTransform;
        return rect is { SceneObject.IsLive: true } && rect.SceneObject.Get<LayoutElement>() is not { IsIgnored: true, IsLive: true };
    }

    /// <summary>
    /// Places an object on one axis, measured from the upper left corner. When the size is null, it keeps its own.
    /// </summary>
    protected static void Place(RectTransform child, int axis, float start, float? size) => child.PlaceInLayout(axis, start, size);
}
