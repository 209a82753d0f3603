using Kelmora.Mathematics;

namespace Kelmora.Terrain;

public partial class HTerrainVisuals
{
    /// <summary>What a chunk shows.</summary>
    [Flags]
    public enum ChunkFlags : byte
    {
        None = 0,
        Land = 1,
        Water = 2,
    }

    /// <summary>One triangular tile of the terrain. The lowest and highest ground is kept for each of its corners.</summary>
    public struct ChunkData
    {
        public Vector2 H1;
        public Vector2 H2;
        public Vector2 H3;

        /// <summary>The middle in the world, half way between the lowest and highest ground.</summary>
        public Vector3 Centre;

        /// <summary>The index of the chunk's matrix.</summary>
        public ushort Index;
        public ChunkFlags Flags;

        public override readonly string ToString() => $"{Index}: {Flags}";
    }

    /// <summary>Chunks that are drawn at once: a range of the sorted chunks.</summary>
    public readonly record struct TerrainBatch(int ChunkCount, IndexRange ChunkRange)
    {
        public static TerrainBatch Invalid => default;
    }
}
