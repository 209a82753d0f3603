using Kelmora.Mathematics;

namespace Kelmora.Terrain;

/// <summary>The order in which tiles are drawn, and the batches they form in it.</summary>
public static partial class HTerrainMaps
{
    private const int MaxBatch = 1023;

    /// <summary>Sorts tiles by what they show: those with land only come first, those with water only last.</summary>
    public readonly struct ChunkCompare : IComparer<HTerrainVisuals.ChunkData>
    {
        public static int GetOrderId(HTerrainVisuals.ChunkFlags flags) =>
            (flags.HasFlag(HTerrainVisuals.ChunkFlags.Land) ? 1 : 0) - (flags.HasFlag(HTerrainVisuals.ChunkFlags.Water) ? 1 : 0);

        public int Compare(HTerrainVisuals.ChunkData c1, HTerrainVisuals.ChunkData c2)
        {
            var order = GetOrderId(c2.Flags) - GetOrderId(c1.Flags);
            return order != 0 ? order : c1.Index - c2.Index;
        }
    }

    /// <summary>Cuts runs of tiles that show the same into batches.</summary>
    public struct GenerateInstanceBatches : IJob
    {
        /// <summary>The flags of a tile that are compared.</summary>
        public HTerrainVisuals.ChunkFlags FlagMask;

        /// <summary>The value that the compared flags must have.</summary>
        public HTerrainVisuals.ChunkFlags FlagEqual;
        public NativeList<HTerrainVisuals.TerrainBatch> Batches;

        /// <summary>The tiles in their order of drawing.</summary>
        public NativeArray<HTerrainVisuals.ChunkData> Chunks;

        public readonly void Execute() => Execute(0, Chunks.Length);

        public readonly void Execute(int start, int count)
        {
            var first = start;
            for (var i = start; i <= start + count; i++)
            {
                var isTaken = i < start + count && (Chunks[i].Flags & FlagMask) == FlagEqual;
                if (i > first && (!isTaken || i - first == MaxBatch))
                {
                    Batches.Add(new HTerrainVisuals.TerrainBatch(i - first, new IndexRange(first, i - first)));
                    first = i;
                }

                if (!isTaken)
                    first = i + 1;
            }
        }
    }

    /// <summary>Finds the box around each batch.</summary>
    public struct GenerateInstanceBounds : IJobBatch
    {
        public int TriSize;

        /// <summary>No box reaches beyond this one.</summary>
        public Bounds Bounds;
        public NativeArray<Bounds> BatchBounds;
        public NativeArray<HTerrainVisuals.TerrainBatch> Batches;
        public NativeArray<HTerrainVisuals.ChunkData> Chunks;
        public NativeArray<Matrix> ChunkMatrices;

        public readonly void Execute(int start, int count)
        {
            for (var i = start; i < start + count; i++)
            {
                var min = new Vector3(float.PositiveInfinity);
                var max = new Vector3(float.NegativeInfinity);
                var range = Batches[i].ChunkRange;
                foreach (var chunk in Chunks.AsSpan(range.start, range.length))
                {
                    var matrix = ChunkMatrices[chunk.Index];
                    Include(matrix.Point(Vector3.Zero));
                    Include(matrix.Point(new Vector3(TriSize * 0.5f, 0, TriAspect * TriSize)));
                    Include(matrix.Point(new Vector3(TriSize, 0, 0)));
                }

                BatchBounds[i] = Bounds.FromMinMax(Vector3.Max(min, Bounds.Min), Vector3.Min(max, Bounds.Max));

                void Include(Vector3 corner)
                {
                    min = Vector3.MinNumber(min, corner);
                    max = Vector3.MaxNumber(max, corner);
                }
            }
        }
    }
}
