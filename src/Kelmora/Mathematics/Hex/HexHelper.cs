namespace Kelmora.Mathematics;

/// <summary>Interpolates between cell centres.</summary>
public static class HexHelper
{
    /// <summary>
    /// Finds the three cells whose centres surround a position in cell units, and their weights. Outside the grid, the
    /// nearest cells are used, and the weights go beyond 0 and 1.
    /// </summary>
    public static void GetBarycentricCoordsClamped(
        XVector2 pos, Int2 size, out PointH px, out PointH py, out PointH pz, out XVector3 bc)
    {
        // In coordinates that are skewed by half a cell per row, the centres of this row and the next are whole
        // numbers.
        var v = pos.Y / PointH.HexVSize;
        var row = Math.Max(0, Math.Min(v.FloorToInt, size.Y - 2));
        var u = pos.X / PointH.HexHSize + row / 2 - XReal.Half * v;
        var shift = row % 2;

        // An odd row begins with a triangle that points down, left of its first centre.
        var column = Math.Max(-shift, Math.Min(u.FloorToInt, size.X - 2));
        u -= column;
        v -= row;

        var above = Math.Min(row + 1, size.Y - 1);
        if (column >= 0 && u + v < 1)
        {
            px = new PointH(Math.Min(column + 1, size.X - 1), row);
            py = new PointH(Math.Min(column + shift, size.X - 1), above);
            pz = new PointH(column, row);
            bc = new XVector3(u, v, 1 - u - v);
        }
        else
        {
            px = new PointH(Math.Min(column + shift, size.X - 1), above);
            py = new PointH(Math.Min(column + 1, size.X - 1), row);
            pz = new PointH(Math.Min(column + shift + 1, size.X - 1), above);
            bc = new XVector3(1 - u, 1 - v, u + v - 1);
        }
    }
}
