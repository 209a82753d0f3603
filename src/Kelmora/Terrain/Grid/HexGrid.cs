using Kelmora.Mathematics;

namespace Kelmora.Terrain;

/// <summary>The layout that all cell arrays of a terrain share: its cells row by row, and where they lie in the world.</summary>
public readonly record struct HexGrid(Int2 Size, XReal Scale)
{
    public int CellCount => Size.X * Size.Y;

    public int ToIndex(PointH point) => point.PackedX + point.PackedY * Size.X;

    public int ToIndex(int x, int y) => x + y * Size.X;

    public PointH FromIndex(int index) => new(index % Size.X, index / Size.X);

    public bool IsInBounds(PointH point) => (uint)point.PackedX < (uint)Size.X && (uint)point.PackedY < (uint)Size.Y;

    /// <summary>The nearest cell of the grid by column and row.</summary>
    public PointH ClampPoint(PointH point) =>
        new(Math.Clamp(point.PackedX, 0, Size.X - 1), Math.Clamp(point.PackedY, 0, Size.Y - 1));

    /// <summary>The part of a rectangle of cells that lies in the grid.</summary>
    public RectInt ClampRange(RectInt range)
    {
        int xMin = Math.Clamp(range.XMin, 0, Size.X), yMin = Math.Clamp(range.YMin, 0, Size.Y);
        return RectInt.FromMinMax(
            xMin, yMin, Math.Clamp(range.XMax, xMin, Size.X), Math.Clamp(range.YMax, yMin, Size.Y));
    }

    /// <summary>The cell under a position on the ground.</summary>
    public PointH WorldToCell(XVector2 position) => new(position / Scale);

    /// <summary>The centre of a cell, at height 0.</summary>
    public XVector3 CellToWorld(PointH point)
    {
        var centre = point.ToVector2() * Scale;
        return new XVector3(centre.X, XReal.Zero, centre.Y);
    }
}
