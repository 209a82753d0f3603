namespace Kelmora.Zombies;

// Converts between the ground, its cells and their ids. Cells beyond 256 by 256 share their id with one inside.
public partial class ZMapSystem
{
    public static Int2 WorldToCell(Vector2 position) =>
        new((int)MathF.Floor(position.X / CellSize), (int)MathF.Floor(position.Y / CellSize));

    public static Int2 WorldToCell(Vector3 position) => WorldToCell(new Vector2(position.X, position.Z));

    public static ushort WorldToCellId(Vector3 position) => CellToCellId(WorldToCell(position));

    public static ushort CellToCellId(Int2 cell) => unchecked((ushort)(cell.X + (cell.Y << 8)));

    public static Int2 CellIdToCell(int id) => new(id & 255, id >> 8);

    /// <summary>The middle of the cell, at height 0.</summary>
    public static Vector3 CellToWorld(Int2 cell) => new((cell.X + 0.5f) * CellSize, 0, (cell.Y + 0.5f) * CellSize);

    /// <inheritdoc cref="CellToWorld"/>
    public static Vector3 CellIdToWorld(int id) => CellToWorld(new Int2(id & 255, id >> 8 & 255));

    public static bool InBounds(Int2 cell, Int2 size) => cell.X >= 0 && cell.Y >= 0 && cell.X < size.X && cell.Y < size.Y;

    public bool InBoundsInfluence(Int2 cell) => InBounds(cell, InfluenceMaps.Size);
}
