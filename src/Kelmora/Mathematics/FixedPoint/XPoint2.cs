/*
 * Pairs two ints as an immutable value, with shared constants for common and extreme points.
 */
namespace Kelmora.Mathematics;

/// <summary>A point of whole numbers.</summary>
public readonly record struct XPoint2(int X, int Y)
{
    public static readonly XPoint2 Zero = default;
    public static readonly XPoint2 One = new(1, 1);
    public static readonly XPoint2 MinValue = new(int.MinValue, int.MinValue);
    public static readonly XPoint2 MaxValue = new(int.MaxValue, int.MaxValue);

    /// <summary>
    /// Different points may collide: (512, 0) and (0, 1) both give 512.
    /// </summary>
    public override int GetHashCode() => X ^ (Y << 9);

    public override string ToString() => $"{X}, {Y}";
}
