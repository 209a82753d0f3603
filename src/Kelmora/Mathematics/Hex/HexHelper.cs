namespace Kelmora.Mathematics;

/// <summary>Interpolation between cell centres.</summary>
public static class HexHelper
{
    /// <summary>
    /// The three cells whose centres surround a position in cell units, and their weights. Outside the grid the nearest
    /// cells are taken, and the weights go beyond 0 and 1.
    /// </summary>
    public static void GetBarycentricCoordsClamped(
        XVector2 pos, Int2 size, out PointH px, out PointH py, out PointH pz, out XVector3 bc)
    {
        // In skewed columns the centres of this row and the next sit on whole numbers.
        var v = pos.Y / PointH.HexVSize;
        int row = v.FloorToInt;
        var u = pos.X / PointH.HexHSize + row / 2 - XReal.Half * v;
        int column = u.FloorToInt;

        column = column < 0 ? 0 : Math.Min(column, size.X - 2);
        row = row < 0 ? 0 : Math.Min(row, size.Y - 2);
        u -= column;
        v -= row;
        int shift = row % 2;

        if (u + v < 1)
        {
            px = new PointH(column + 1, row);
            py = new PointH(column + shift, row + 1);
            pz = new PointH(column, row);
            bc = new XVector3(u, v, 1 - u - v);
        }
        else
        {
            px = new PointH(column + shift, row + 1);
            py = new PointH(column + 1, row);
            pz = new PointH(Math.Min(column + shift + 1, size.X - 1), row + 1);
            bc = new XVector3(1 - u, 1 - v, u + v - 1);
        }
    }
}
