namespace Kelmora.Mathematics;

/// <summary>A small offset in two bytes, for large arrays of them.</summary>
public readonly record struct Point2B(sbyte X, sbyte Y)
{
    public static readonly Point2B Zero = default;

    public static implicit operator Int2(Point2B point) => new(point.X, point.Y);
    public static implicit operator Vector2(Point2B point) => new(point.X, point.Y);

    /// <summary>The nearest point that fits into the bytes; halves are rounded away from zero.</summary>
    public static Point2B FromFloat(Vector2 dir) => new(Round(dir.X), Round(dir.Y));

    /// <summary>The nearest point that fits into the bytes.</summary>
    public static Point2B FromInt(Int2 cell) => new(Clamp(cell.X), Clamp(cell.Y));

    public override int GetHashCode() => Y + X * 256;

    public override string ToString() => $"{X}, {Y}";

    private static sbyte Round(float value) => Clamp((int)(value + (value >= 0 ? 0.5f : -0.5f)));

    private static sbyte Clamp(int value) => (sbyte)Math.Clamp(value, sbyte.MinValue, sbyte.MaxValue);
}
