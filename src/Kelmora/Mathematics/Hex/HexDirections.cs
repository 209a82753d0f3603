namespace Kelmora.Mathematics;

/// <summary>The offsets from a cell to its six neighbours, and iterators over areas and along rays.</summary>
public readonly partial struct HexDirections
{
    public static readonly HexDirections Directions = default;

    public PointH this[int index] => Get(index);

    /// <summary>The offset from a cell in an even row to a neighbour, counted clockwise from the upper right.</summary>
    public static PointH Get(int index) => index < 3 ? new PointH(index & 1, 1 - index) : new PointH(-1, index - 4);

    /// <summary>The index of the neighbour that lies nearest to a ray's direction.</summary>
    private static int GetNearest(Vector2 ray)
    {
        var rising = 0.5f * ray.X + PointH.RowHeight * ray.Y;
        var falling = 0.5f * ray.X - PointH.RowHeight * ray.Y;
        if (MathF.Max(MathF.Abs(rising), MathF.Abs(falling)) < MathF.Abs(ray.X))
            return ray.X > 0 ? 1 : 4;
        if (MathF.Abs(rising) <= MathF.Abs(falling))
            return falling > 0 ? 2 : 5;
        return rising > 0 ? 0 : 3;
    }
}
