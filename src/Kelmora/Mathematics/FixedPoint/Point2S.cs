/*
 * Stores a cell as two shorts and widens it to Int2 without loss.
 */
namespace Kelmora.Mathematics;

/// <summary>A cell in four bytes.</summary>
public readonly record struct Point2S(short X, short Y)
{
    public static implicit operator Int2(Point2S point) => new(point.X, point.Y);

    /// <summary>
    /// Y alone sets the low 16 bits, so different cells never share a hash.
    /// </summary>
    public override int GetHashCode() => (X << 16) + Y;

    public override string ToString() => $"{X}, {Y}";
}
