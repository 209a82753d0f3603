using static Kelmora.Terrain.LOS;

namespace Kelmora.Terrain;

// The height up to which each cell hides what lies behind it: the ground, raised by walls.
public partial class LOSSystem
{
    public record struct TerrainCell(short HeightG);

    /// <summary>The lowest and the highest cell of a chunk; one without cells has them the wrong way round.</summary>
    public record struct TerrainChunk(short MinHeightG, short MaxHeightG);

    /// <summary>Adds a wall, which gives it an id, or removes it.</summary>
    public void RegisterBlocker(ref HeightBlocker blocker, bool enable)
    {
        CompleteUpdate();
        BaseInitialise();
        if (enable)
        {
            if (blocker.Id == 0)
                blocker.Id = ++_gId;
            Blockers.Add(blocker);
        }
        else
        {
            Blockers.Remove(blocker);
            blocker.Id = 0;
        }
        if (!IsInitialised)
            return;
        var (first, last) = blocker.Thickened().GetCells(Size.ScaleG);
        MarkHeightDirty(RectInt.FromMinMax(first.X, first.Y, last.X + 1, last.Y + 1));
    }

    /// <summary>Raises the ground by all walls. Applying it twice changes nothing.</summary>
    public struct ApplyBlockers : IJob
    {
        public Sizing Size;
        public NativeArray<TerrainCell> TerrainCells;
        public NativeHashSet<HeightBlocker> Blockers;

        public readonly void Execute()
        {
            foreach (var stored in Blockers)
            {
                var blocker = stored.Thickened();
                var (first, last) = blocker.GetCells(Size.ScaleG);
                for (var y = Math.Max(first.Y, 0); y <= Math.Min(last.Y, Size.Size.Y - 1); y++)
                    for (var x = Math.Max(first.X, 0); x <= Math.Min(last.X, Size.Size.X - 1); x++)
                    {
                        ref var cell = ref TerrainCells[ToIndex(x, y, Size.Size)];
                        if (cell.HeightG < blocker.HeightG && blocker.Covers(HexGridHelper.HGridToPosG(new(x, y), Size.ScaleG)))
                            cell.HeightG = blocker.HeightG;
                    }
            }
        }
    }

    public struct UpdateTerrainChunks : IJob
    {
        public Sizing Size;
        public NativeArray<TerrainCell> TerrainCells;
        public NativeArray<TerrainChunk> TerrainChunks;

        public readonly void Execute()
        {
            var (columns, _) = Size.ChunkSize;
            TerrainChunks.AsSpan().Fill(new(short.MaxValue, short.MinValue));
            for (var y = 0; y < Size.Size.Y; y++)
                for (var x = 0; x < Size.Size.X; x++)
                {
                    ref var chunk = ref TerrainChunks[x / ChunkSize + y / ChunkSize * columns];
                    var height = TerrainCells[ToIndex(x, y, Size.Size)].HeightG;
                    chunk = new(Math.Min(chunk.MinHeightG, height), Math.Max(chunk.MaxHeightG, height));
                }
        }
    }
}
