namespace Kelmora.Mathematics;

/// <summary>Rectangles that grow around outlines.</summary>
internal static class RectGrowth
{
    public static Rect ExpandToInclude(this Rect rect, Vector2 pnt) =>
        Rect.FromMinMax(Vector2.Min(rect.Min, pnt), Vector2.Max(rect.Max, pnt));

    public static Rect ExpandToInclude(this Rect rect, Rect rect2) =>
        Rect.FromMinMax(Vector2.Min(rect.Min, rect2.Min), Vector2.Max(rect.Max, rect2.Max));
}
