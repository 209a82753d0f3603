namespace Kelmora.Mathematics;

/// <summary>
/// Finds the cell that contains a position, which is given in floats, exact or whole numbers. The rule is the same for
/// all: rows are first cut into straight bands, from a third of a row below the centres to two thirds above. A position
/// beyond a cell's upper edges belongs to the next row.
/// </summary>
public readonly partial record struct PointH
{
    /// <summary>The cell that contains a position in cell units.</summary>
    public PointH(XVector2 pos) : this(0, 0) => this = FromFixed(pos);

    /// <inheritdoc cref="PointH(XVector2)"/>
    public static PointH FromFloat(Vector2 pos)
    {
        var row = pos.Y / RowHeight;
        var y = RoundToInt(row - 0.16666667f);
        var column = (y & 1) != 0 ? pos.X - 0.5f : pos.X;
        var x = RoundToInt(column);
        return row - y > 0.6666667f - MathF.Abs(column - x) * 0.6666667f ? Above(x, y, column < x) : new PointH(x, y);
    }

    /// <summary>The cell that contains a position in cell units times <paramref name="scale"/>.</summary>
    public static PointH FromInt(Int2 pos, int scale)
    {
        long one = XReal.rawIdentity;
        var rowHeight = HexVSize.RawValue * scale;
        var row = one * pos.Y;
        var y = (int)RoundToInt(row - OneThird.RawValue * rowHeight / 2 / one, rowHeight);

        var width = HexHSize.RawValue * scale;
        var column = one * pos.X - ((y & 1) != 0 ? width / 2 : 0);
        var x = (int)RoundToInt(column, width);
        var side = column - x * width;

        var isAbove = one * one / TwoThird.RawValue * (row - y * rowHeight) > (one * scale - Math.Abs(side)) * HexVSize.RawValue;
        return isAbove ? Above(x, y, side < 0) : new PointH(x, y);
    }

    /// <summary>The nearest whole number; halves are rounded away from zero.</summary>
    public static int RoundToInt(float v) => (int)(v >= 0 ? v + 0.5f : v - 0.5f);

    /// <summary>
    /// Divides by the step and rounds to the nearest whole number; halves are rounded away from zero.
    /// </summary>
    public static long RoundToInt(long v, long s) => v >= 0 ? (v + s / 2) / s : (v - s / 2) / s;

    private static PointH FromFixed(XVector2 pos)
    {
        var row = pos.Y / HexVSize;
        var y = XRealMath.RoundToInt(row - OneThird / 2);
        var column = ((y & 1) != 0 ? pos.X - XReal.Half : pos.X) / HexHSize;
        var x = XRealMath.RoundToInt(column);
        return TwoThird - OneThird * XRealMath.Abs(column - x) * 2 < row - y ? Above(x, y, column < x) : new PointH(x, y);
    }

    /// <summary>The neighbour in the next row, on the side of the centre where the position lies.</summary>
    private static PointH Above(int x, int y, bool isLeft)
    {
        var shift = (y & 1) != 0 ? (isLeft ? 0 : 1) : (isLeft ? -1 : 0);
        return new PointH(x + shift, y + 1);
    }
}
