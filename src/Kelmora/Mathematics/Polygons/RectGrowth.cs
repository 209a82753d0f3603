namespace Kelmora.Mathematics;

/// <summary>Rectangles that grow around outlines.</summary>
internal static class RectGrowth
{
    public static Rect ExpandToInclude(this Rect rect, Vector2 pnt) =>
        Rect.FromMinMax(Vector2.Min(rect.Min, pnt), Vector2.Max(rect.Max, pnt));

    public static Rect ExpandToInclude(this Rect rect, Rect rect2) =>
        Rect.FromMinMax(Vector2.Min(rect.Min, rect2.Min), Vector2.Max(rect.Max, rect2.Max));

    /// <summary>The place in the rectangle, 0 to 1 on both axes; 0.5 where it has no size.</summary>
    public static Vector2 Unlerp(this Rect rect, Vector2 amount) => new(
        rect.Width == 0 ? 0.5f : (amount.X - rect.X) / rect.Width,
        rect.Height == 0 ? 0.5f : (amount.Y - rect.Y) / rect.Height);
}
