namespace Kelmora.Mathematics;

/// <summary>A rectangle of whole numbers. Its right and bottom edges belong to it.</summary>
public struct XRectangle(int x, int y, int width, int height)
{
    public int X = x;
    public int Y = y;
    public int Width = width;
    public int Height = height;

    /// <summary>An empty rectangle: expanded to include another one, it becomes equal to that.</summary>
    public static XRectangle Invalid => new(0x3FFFFFFF, 0x3FFFFFFF, int.MinValue, int.MinValue);

    public readonly int Left => X;
    public readonly int Top => Y;
    public readonly int Right => X + Width - 1;
    public readonly int Bottom => Y + Height - 1;

    public XRectangle ExpandToInclude(XRectangle other)
    {
        var right = Math.Max(Right, other.Right);
        var bottom = Math.Max(Bottom, other.Bottom);
        X = Math.Min(X, other.X);
        Y = Math.Min(Y, other.Y);
        Width = right - X + 1;
        Height = bottom - Y + 1;
        return this;
    }

    public override readonly string ToString() => $"({X}, {Y}, {Width}, {Height})";
}
