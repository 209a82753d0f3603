/*
 * Does whole-number arithmetic on each component separately, so positions and sizes can be
 * shifted, scaled and bounded before the implicit conversion hands them to Vector2 code.
 */
namespace Kelmora.Engine;

/// <summary>Two whole numbers: the position of a cell or pixel, or a size.</summary>
public readonly record struct Int2(int X, int Y)
{
    public static implicit operator Vector2(Int2 v) => new(v.X, v.Y);

    public static Int2 operator +(Int2 a, Int2 b) => new(a.X + b.X, a.Y + b.Y);
    public static Int2 operator -(Int2 a, Int2 b) => new(a.X - b.X, a.Y - b.Y);
    public static Int2 operator -(Int2 v) => new(-v.X, -v.Y);
    public static Int2 operator *(Int2 v, int by) => new(v.X * by, v.Y * by);
    /// <summary>
    /// Truncates towards zero, so -3 / 2 gives -1, not -2; dividing by zero throws.
    /// </summary>
    public static Int2 operator /(Int2 v, int by) => new(v.X / by, v.Y / by);

    public static Int2 Min(Int2 a, Int2 b) => new(Math.Min(a.X, b.X), Math.Min(a.Y, b.Y));
    public static Int2 Max(Int2 a, Int2 b) => new(Math.Max(a.X, b.X), Math.Max(a.Y, b.Y));

    public override string ToString() => $"{X}, {Y}";
}
