namespace Kelmora.Engine.Interface;

/// <summary>
/// Sets by hand the size that an object asks of the layout above it, in place of the wishes of its other components.
/// </summary>
public sealed class LayoutElement : Component, ILayoutElement
{
    private const float NotGiven = -1;

    /// <summary>The smallest size; a negative number when there is none.</summary>
    [Authored]
    public Vector2 Min { get; set => Change(ref field, value); } = new(NotGiven);

    /// <summary>The preferred size; a negative number when there is none.</summary>
    [Authored]
    public Vector2 Preferred { get; set => Change(ref field, value); } = new(NotGiven);

    [Authored]
    public Vector2 Flexible { get; set => Change(ref field, value); }

    /// <summary>True when the layout above should leave the object where it is.</summary>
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
