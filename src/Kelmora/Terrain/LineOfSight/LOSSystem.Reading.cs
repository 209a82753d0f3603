using static Kelmora.Terrain.LOS;

namespace Kelmora.Terrain;

// Questions about the maps. They wait for the jobs, which are mostly done by then.
public partial class LOSSystem
{
    /// <summary>How one side sees a cell; hidden when the side or the cell doesn't exist.</summary>
    public ContextCell GetLOSAt(int teamId, Int2 cell)
    {
        if (!TryGetContext(teamId, out var context) || !Size.Contains(cell))
            return ContextCell.Hidden;
        CompleteUpdate();
        return context.Map[ToIndex(cell, Size.Size)];
    }

    /// <summary>The middle of a cell, from the map's origin.</summary>
    public Int2 CellToWorldG(Int2 cell) => HexGridHelper.HGridToPosG(cell, Size.ScaleG);

    public Int2 WorldGToCell(Int2 positionG) => HexGridHelper.PosGToHGrid(positionG, Size.ScaleG);

    /// <summary>The height up to which a cell hides what lies behind it, in metres.</summary>
    public float GetObstructionHeightAt(int x, int y) => TerrainCells[ToIndex(x, y, Size.Size)].HeightG / (float)HeightScale;

    public Int2 Clamp(Int2 positionG) => new(Math.Clamp(positionG.X, 0, Size.Size.X * Size.ScaleG), Math.Clamp(positionG.Y, 0, Size.Size.Y * Size.ScaleG));

    public static int ToIndex(Int2 position, Int2 size) => position.X + position.Y * size.X;
    public static int ToIndex(int x, int y, Int2 size) => x + y * size.X;
    public static Int2 GridToChunkId(Int2 cell) => cell / ChunkSize;

    /// <summary>The state of a cell. Outside the map everything counts as discovered.</summary>
    public static ContextCell GetRawLOSAtG(Int2 cell, NativeArray<ContextCell> map, Sizing size) =>
        size.Contains(cell) ? map[ToIndex(cell, size.Size)] : ContextCell.Revealed;

    /// <summary>The map of one side, for many questions in a row. It must be read only after the jobs are done.</summary>
    public readonly struct LOSReference(LOSSystem system, int contextId)
    {
        public readonly NativeArray<ContextCell> Map = system.TryGetContext(contextId, out var context) ? context.Map : default;
        public readonly Sizing Size = system.TryGetContext(contextId, out _) ? system.Size : Sizing.Default;

        public ContextCell GetCellAt(Vector2 ground) => Map.IsCreated
            ? GetRawLOSAtG(HexGridHelper.PosGToHGrid(WorldToLos(ground), Size.ScaleG), Map, Size)
            : ContextCell.Revealed;
    }
}
