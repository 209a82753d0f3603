namespace Kelmora.Foundation;

/// <summary>Calculations with rectangles, for layouts, map views and bounds.</summary>
public static class RectEx
{
    public static float LerpX(this Rect rect, float x) => rect.X + rect.Width * x;
    public static float LerpY(this Rect rect, float y) => rect.Y + rect.Height * y;
    public static Vector2 Lerp(this Rect rect, float x, float y) => new(rect.LerpX(x), rect.LerpY(y));
    public static Vector2 Lerp(this Rect rect, Vector2 amount) => rect.Lerp(amount.X, amount.Y);

    /// <summary>The fraction of the width at which x lies; 0.5 when the width is 0.</summary>
    public static float UnlerpX(this Rect rect, float x) => rect.Width == 0 ? 0.5f : (x - rect.X) / rect.Width;
    public static float UnlerpY(this Rect rect, float y) => rect.Height == 0 ? 0.5f : (y - rect.Y) / rect.Height;
    public static Vector2 Unlerp(this Rect rect, Vector2 amount) => new(rect.UnlerpX(amount.X), rect.UnlerpY(amount.Y));

    public static Rect Expand(this Rect rect, float left, float top, float right, float bottom) =>
        new(rect.X - left, rect.Y - top, rect.Width + left + right, rect.Height + top + bottom);

    public static Rect Expand(this Rect rect, float amount) => rect.Expand(amount, amount, amount, amount);

    public static Rect Inset(this Rect rect, float left, float top, float right, float bottom) =>
        rect.Expand(-left, -top, -right, -bottom);

    public static Rect Inset(this Rect rect, float amount) => rect.Expand(-amount);

    /// <summary>The part between two corners, which are given as fractions of the width and height.</summary>
    public static Rect MinMaxNormalised(this Rect rect, float minX, float minY, float maxX, float maxY) =>
        Rect.FromMinMax(rect.Lerp(minX, minY), rect.Lerp(maxX, maxY));

    public static Vector2 Clamp(this Rect rect, Vector2 pos) => Vector2.Max(Vector2.Min(pos, rect.Max), rect.Min);

    public static Vector2 RestrictToWithin(this Rect rect, Vector2 point) => rect.Clamp(point);

    public static Rect ExpandToInclude(this Rect rect, Vector2 pnt) =>
        Rect.FromMinMax(Vector2.Min(rect.Min, pnt), Vector2.Max(rect.Max, pnt));

    public static Rect ExpandToInclude(this Rect rect, Rect rect2) =>
        Rect.FromMinMax(Vector2.Min(rect.Min, rect2.Min), Vector2.Max(rect.Max, rect2.Max));

    /// <summary>The overlap of both rectangles. Its size is negative when they don't overlap.</summary>
    public static Rect RestrictToWithin(this Rect rect, Rect container) =>
        Rect.FromMinMax(Vector2.Max(rect.Min, container.Min), Vector2.Min(rect.Max, container.Max));

    /// <summary>True when the other rectangle lies inside this one; their edges may touch.</summary>
    public static bool Contains(this Rect rect, Rect other) =>
        other.XMin >= rect.XMin && other.XMax <= rect.XMax && other.YMin >= rect.YMin && other.YMax <= rect.YMax;

    public static RectInt ExpandToInclude(this RectInt r1, RectInt r2) => RectInt.FromMinMax(
        Math.Min(r1.XMin, r2.XMin), Math.Min(r1.YMin, r2.YMin), Math.Max(r1.XMax, r2.XMax), Math.Max(r1.YMax, r2.YMax));

    /// <summary>
    /// The cell inside the rectangle that is nearest to <paramref name="v"/>. The upper edges are
    /// not part of the rectangle.
    /// </summary>
    public static Int2 RestrictToWithin(this RectInt r1, Int2 v) =>
        Int2.Max(Int2.Min(v, new(r1.XMax - 1, r1.YMax - 1)), new(r1.XMin, r1.YMin));
}
