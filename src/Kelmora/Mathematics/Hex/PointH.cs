namespace Kelmora.Mathematics;

/// <summary>
/// A cell of the hex grid by column and row. Cells stand on a corner, neighbouring centres are 1 apart, and odd rows are
/// shifted right by half a cell.
/// </summary>
public readonly partial record struct PointH(int PackedX, int PackedY)
{
    /// <summary>The distance from a cell's centre to its edges.</summary>
    public static readonly XReal HexInnerRadius = XReal.Half;

    /// <summary>The distance from a cell's centre to its corners.</summary>
    public static readonly XReal HexOuterRadius = HexInnerRadius / XRealMath.Cos(XRealMath.PI / 6);

    /// <summary>The distance between two centres in a row.</summary>
    public static readonly XReal HexHSize = XReal.One;

    /// <summary>The distance between two rows.</summary>
    public static readonly XReal HexVSize = XRealMath.Sqrt(3) / 2;

    public static readonly XReal TwoThird = XReal.Two / 3;
    public static readonly XReal OneThird = XReal.One / 3;

    public static readonly PointH Invalid = new(9999, 9999);
    public static readonly PointH Zero = default;

    /// <summary><see cref="HexVSize"/> for positions in floats.</summary>
    internal const float RowHeight = 0.8660254f;

    /// <summary>Moves a cell by an offset, which is given as for an even row.</summary>
    public static PointH operator +(PointH p1, PointH p2) =>
        new(p1.PackedX + p2.PackedX + (p1.PackedY & p2.PackedY & 1), p1.PackedY + p2.PackedY);

    /// <summary>The offset that leads from the second cell to the first, given as for an even row.</summary>
    public static PointH operator -(PointH p1, PointH p2)
    {
        var y = p1.PackedY - p2.PackedY;
        return new(p1.PackedX - p2.PackedX - (p2.PackedY & y & 1), y);
    }

    /// <summary>Multiplies an offset, which is given as for an even row.</summary>
    public static PointH operator *(PointH p1, int amnt)
    {
        if (amnt == 0)
            return Zero;

        var y = p1.PackedY * amnt;
        return new((amnt * (2 * p1.PackedX + (p1.PackedY & 1)) - (y & 1)) / 2, y);
    }

    /// <summary>The number of half cells by which a row is shifted to the right: 0 or 1.</summary>
    public static int HalfX(int y) => y & 1;

    /// <summary>The cell's centre.</summary>
    public XVector2 ToVector2() => new(new XReal((2 * PackedX + (PackedY & 1)) * 32768), HexVSize * PackedY);

    /// <summary>The cell's centre.</summary>
    public Vector2 ToFloat2() => new((2 * PackedX + (PackedY & 1)) * 0.5f, PackedY * RowHeight);

    public Int2 AsVector2Int() => new(PackedX, PackedY);

    /// <summary>The cell's index in an array that holds the grid row by row.</summary>
    public int GetPackedIndex(int sizeX) => PackedX + PackedY * sizeX;

    /// <inheritdoc cref="GetPackedIndex(int)"/>
    public int GetPackedIndex(Int2 size) => PackedX + PackedY * size.X;

    public override int GetHashCode() => PackedX + 3 * PackedY;

    public override string ToString() => $"({PackedX}, {PackedY})";
}
