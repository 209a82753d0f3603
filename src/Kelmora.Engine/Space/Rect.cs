/*
 * Stores one corner and the size and derives the other edges from them, so the factories turn
 * opposite corners into a size by subtraction.
 */
namespace Kelmora.Engine;

/// <summary>A rectangle, given by its lower left corner and its size.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public float XMin => X;
    public float YMin => Y;
    public float XMax => X + Width;
    public float YMax => Y + Height;
    public Vector2 Min => new(X, Y);
    public Vector2 Max => new(XMax, YMax);
    public Vector2 Size => new(Width, Height);
    public Vector2 Center => new(X + Width * 0.5f, Y + Height * 0.5f);

    public static Rect FromMinMax(float xMin, float yMin, float xMax, float yMax) => new(xMin, yMin, xMax - xMin, yMax - yMin);
    public static Rect FromMinMax(Vector2 min, Vector2 max) => new(min.X, min.Y, max.X - min.X, max.Y - min.Y);

    /// <summary>The smallest rectangle around all points, without regard to their z.</summary>
    public static Rect Around(ReadOnlySpan<Vector3> points)
    {
        // Starting from the first point means that an empty span throws, while a single point
        // gives a size of zero.
        var (min, max) = (points[0], points[0]);
        foreach (var point in points[1..])
            (min, max) = (Vector3.Min(min, point), Vector3.Max(max, point));
        return FromMinMax(min.AsVector2(), max.AsVector2());
    }

    /// <summary>
    /// Strict comparisons: spans 0 to 2 and 2 to 4 only touch, so they don't overlap.
    /// </summary>
    public bool Overlaps(Rect other) => XMin < other.XMax && XMax > other.XMin && YMin < other.YMax && YMax > other.YMin;

    /// <summary>
    /// The upper edges are excluded, so a point on an edge shared by two neighbours counts for one.
    /// </summary>
    public bool Contains(Vector2 point) => point.X >= XMin && point.X < XMax && point.Y >= YMin && point.Y < YMax;
}
