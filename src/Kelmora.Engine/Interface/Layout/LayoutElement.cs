namespace Kelmora.Engine.Interface;

/// <summary>States by hand what an object asks of the layout above it, whatever its other parts ask.</summary>
public sealed class LayoutElement : Component, ILayoutElement
{
    private const float NotGiven = -1;

    /// <summary>Below 0: not given.</summary>
    [Authored]
    public Vector2 Min { get; set => Change(ref field, value); } = new(NotGiven);

    /// <summary>Below 0: not given.</summary>
    [Authored]
    public Vector2 Preferred { get; set => Change(ref field, value); } = new(NotGiven);

    [Authored]
    public Vector2 Flexible { get; set => Change(ref field, value); }

    /// <summary>The layout above passes it over.</summary>
    [Authored]
    public bool IsIgnored { get; set => Change(ref field, value); }

    public LayoutWish? GetWish(int axis)
    {
        if (Min[axis] < 0 && Preferred[axis] < 0 && Flexible[axis] <= 0)
            return null;
        var min = MathF.Max(Min[axis], 0);
        return new(min, MathF.Max(Preferred[axis], min), Flexible[axis]);
    }

    protected override void OnEnable() => Layouts.MarkAbove(Transform);
    protected override void OnDisable() => Layouts.MarkAbove(Transform);

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (SceneObject is not null)
            Layouts.MarkAbove(Transform);
    }
}
