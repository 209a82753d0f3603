namespace Kelmora.Engine.Interface;

/// <summary>Arranges the objects right below it, and tells the layout above how much room they need.</summary>
public abstract class LayoutGroup : Component, ILayoutElement
{
    private readonly LayoutWish?[] _wishes = new LayoutWish?[2];

    /// <summary>Room kept free along the edges.</summary>
    [Authored]
    public Edges Padding { get; set => Change(ref field, value); }

    /// <summary>Room between neighbours: across, and from row to row.</summary>
    [Authored]
    public Vector2 Spacing { get; set => Change(ref field, value); }

    /// <summary>Where the content lies when there is room left: 0 is left or top, 1 right or bottom.</summary>
    [Authored]
    public Vector2 Alignment { get; set => Change(ref field, value); }

    public RectTransform RectTransform => (RectTransform)Transform;

    public LayoutWish? GetWish(int axis) => _wishes[axis];

    /// <summary>Adds up what the objects below ask for along one axis.</summary>
    protected internal virtual void Measure(int axis) { }

    /// <summary>Gives the objects below their places along one axis.</summary>
    protected internal virtual void Arrange(int axis) { }

    protected override void OnEnable() => Layouts.Mark(RectTransform);
    protected override void OnDisable() => Layouts.MarkAbove(Transform);

    /// <summary>Has it computed anew before the next reading of a place or size.</summary>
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

    /// <summary>Whether an object below takes part: switched on, and not set to be ignored.</summary>
    protected static bool TakesPart(Transform child, [NotNullWhen(true)] out RectTransform? rect)
    {
        rect = child as RectTransform;
        return rect is { SceneObject.IsLive: true } && rect.SceneObject.Get<LayoutElement>() is not { IsIgnored: true, IsLive: true };
    }

    /// <summary>Places an object along one axis, counted from the upper left; without a size it keeps its own.</summary>
    protected static void Place(RectTransform child, int axis, float start, float? size) => child.PlaceInLayout(axis, start, size);
}
