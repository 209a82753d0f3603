namespace Kelmora.Engine.Interface;

/// <summary>
/// Arranges objects in a row or a column. Each gets its preferred length. When there is too little space, all shrink
/// towards their smallest length; space that is left over goes to the flexible ones.
/// </summary>
public abstract class LineLayout : LayoutGroup
{
    private readonly int _mainAxis;

    private protected LineLayout(int mainAxis) => _mainAxis = mainAxis;

    /// <summary>
    /// True to make each object as wide as the column, or as high as the row; false to give it its preferred size.
    /// </summary>
    [Authored]
    public bool FillsAcross { get; set => Change(ref field, value); } = true;

    /// <summary>True to share out space that is left over even among objects that are not flexible.</summary>
    [Authored]
    public bool Expands { get; set => Change(ref field, value); }

    protected internal override void Measure(int axis)
    {
        float min = 0, preferred = 0, flexible = 0;
        var count = 0;
        foreach (var child in Transform)
        {
            if (!TakesPart(child, out var rect))
                continue;
            var wish = WishOf(rect, axis);
            if (axis == _mainAxis)
            {
                min += wish.Min;
                preferred += wish.Preferred;
                flexible += wish.Flexible;
            }
            else
            {
                min = MathF.Max(min, wish.Min);
                preferred = MathF.Max(preferred, wish.Preferred);
                flexible = MathF.Max(flexible, wish.Flexible);
            }
            count++;
        }
        var extra = Padding.Along(axis) + (axis == _mainAxis ? Spacing[axis] * Math.Max(count - 1, 0) : 0);
        SetWish(axis, new(min + extra, preferred + extra, flexible));
    }

    protected internal override void Arrange(int axis)
    {
        var room = RectTransform.SettledRect.Size[axis] - Padding.Along(axis);
        if (axis != _mainAxis)
        {
            foreach (var child in Transform)
                if (TakesPart(child, out var rect))
                {
                    var wish = LayoutWish.Of(rect, axis);
                    float? size = FillsAcross || wish is { Flexible: > 0 } ? room : wish is { } w ? MathF.Min(w.Preferred, MathF.Max(room, w.Min)) : null;
                    Place(rect, axis, Padding.Start(axis) + (room - (size ?? rect.SettledRect.Size[axis])) * Alignment[axis], size);
                }
            return;
        }

        float min = 0, preferred = 0, flexible = 0;
        var count = 0;
        foreach (var child in Transform)
        {
            if (!TakesPart(child, out var rect))
                continue;
            var wish = WishOf(rect, axis);
            min += wish.Min;
            preferred += wish.Preferred;
            flexible += FlexibleOf(wish);
            count++;
        }
        room -= Spacing[axis] * Math.Max(count - 1, 0);
        var towardsPreferred = preferred > min ? Scalar.Clamp01((room - min) / (preferred - min)) : 1;
        var left = MathF.Max(room - preferred, 0);
        var at = Padding.Start(axis) + (flexible > 0 ? 0 : left * Alignment[axis]);
        foreach (var child in Transform)
        {
            if (!TakesPart(child, out var rect))
                continue;
            var wish = WishOf(rect, axis);
            var size = wish.Min + (wish.Preferred - wish.Min) * towardsPreferred;
            if (flexible > 0)
                size += left * FlexibleOf(wish) / flexible;
            Place(rect, axis, at, size);
            at += size + Spacing[axis];
        }
    }

    private float FlexibleOf(LayoutWish wish) => Expands ? MathF.Max(wish.Flexible, 1) : wish.Flexible;

    private static LayoutWish WishOf(RectTransform rect, int axis) =>
        LayoutWish.Of(rect, axis) ?? new(rect.SettledRect.Size[axis], rect.SettledRect.Size[axis]);
}
