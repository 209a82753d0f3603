namespace Kelmora.Engine;

/// <summary>A rectangle in whole numbers, given by its lower left corner and its size.</summary>
public readonly record struct RectInt(int X, int Y, int Width, int Height)
{
    public int XMin => X;
    public int YMin => Y;
    public int XMax => X + Width;
    public int YMax => Y + Height;

    public static RectInt FromMinMax(int xMin, int yMin, int xMax, int yMax) => new(xMin, yMin, xMax - xMin, yMax - yMin);

    public bool Contains(int x, int y) => x >= XMin && x < XMax && y >= YMin && y < YMax;
}
