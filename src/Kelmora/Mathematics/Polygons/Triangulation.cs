namespace Kelmora.Mathematics;

/// <summary>Finds where two lines on a plane meet.</summary>
public static class Triangulation
{
    /// <summary>
    /// How far along each line they meet, in lengths of its direction; -1 for both when they are parallel.
    /// </summary>
    public static void IntersectLines(Vector2 l0p, Vector2 l0d, Vector2 l1p, Vector2 l1d, out float l0lerp, out float l1lerp) =>
        IntersectLines(l0p, l0d, l1p, l1d, out l0lerp, out l1lerp, out _);

    public static void IntersectLines(
        Vector2 l0p, Vector2 l0d, Vector2 l1p, Vector2 l1d, out float l0lerp, out float l1lerp, out float cross)
    {
        cross = l0d.X * l1d.Y - l0d.Y * l1d.X;
        if (Scalar.Near(cross, 0))
        {
            l0lerp = l1lerp = -1;
            return;
        }

        var between = l0p - l1p;
        l0lerp = (between.Y * l1d.X - between.X * l1d.Y) / cross;
        l1lerp = (l0d.X * between.Y - l0d.Y * between.X) / cross;
    }
}
