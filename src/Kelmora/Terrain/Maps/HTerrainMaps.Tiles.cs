/*
 * Covers the map with triangular tiles and finds out what each of them shows. GenerateTileMesh
 * builds the shared mesh in units of cells, and GenerateInstances writes one matrix per tile into
 * an array that needs GetTotalCount places. UpdateChunkDataJob works back from such matrices to
 * the cells under each tile and turns their heights into flags and a centre. The height picture
 * has to be filled before that, with the same lowest height and range.
 */
using Kelmora.Engine.Graphics;
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

/// <summary>The tiles: large triangles of cells that stand up and down in turn and share one mesh.</summary>
public static partial class HTerrainMaps
{
    // A tile shows land if some ground is above the first height, and water if some is below the second; tiles on the shore show both.
    private const float HighestWater = -2;
    private const float LowestLand = -1.7f;

    /// <summary>A triangle with some cells along each side, standing on the x axis.</summary>
    public static Mesh GenerateTileMesh(int triSize)
    {
        var positions = new List<Vector3>();
        var indices = new List<int>();
        for (var row = 0; row <= triSize; row++)
        {
            for (var column = 0; column <= triSize - row; column++)
            {
                positions.Add(new Vector3(0.5f * row + column, 0, TriAspect * row));
                if (row == 0)
                    continue;

                // The row below is complete by now, so its vertices can be used. From the second
                // column on, an inverted triangle fills the gap to the left; with triSize 2 that
                // makes 3 + 1 = 4 triangles, wound the same way round.
                indices.AddRange([ToVertex(row - 1, column), ToVertex(row, column), ToVertex(row - 1, column + 1)]);
                if (column > 0)
                    indices.AddRange([ToVertex(row, column - 1), ToVertex(row, column), ToVertex(row - 1, column)]);
            }
        }

        var normals = new Vector3[positions.Count];
        Array.Fill(normals, Vector3.UnitY);

        var mesh = new Mesh("Tile");
        mesh.SetPositions([.. positions]);
        mesh.SetNormals(normals);
        mesh.SetIndices(0, (ReadOnlySpan<int>)[.. indices]);
        mesh.Bounds = new Bounds(new Vector3(triSize * 0.5f, 5, triSize / 2), new Vector3(triSize, 10, triSize) / 2);
        return mesh;

        // Each row is one vertex shorter than the one before: with triSize 2 the rows start at 0,
        // 3 and 5.
        int ToVertex(int row, int column) => row * (2 * triSize + 3 - row) / 2 + column;
    }

    /// <summary>Places the tiles, band by band.</summary>
    public struct GenerateInstances : IJob
    {
        /// <summary>The place of the terrain in the world.</summary>
        public Matrix Matrix;
        public float Scale;
        public int TriSize;
        public Int2 Size;
        public NativeArray<Matrix> Instances;

        public readonly int GetTotalCount()
        {
            var upward = (Size.X + TriSize - 1) / TriSize;
            // Downward tiles start half a tile further left, so a band may need one more of them:
            // with Size.X 11 and TriSize 4 they begin at -2, 2, 6 and 10, the upward ones at 0, 4
            // and 8.
            var downward = (Size.X + TriSize - 1 + TriSize / 2) / TriSize;
            return (upward + downward) * ((Size.Y + TriSize - 1) / TriSize);
        }

        public readonly void Execute()
        {
            var upward = Matrix * Matrix.Scaled(new Vector3(Scale, 1, Scale));
            // Negating both x and z is a half turn and no mirroring, so the triangles keep their
            // winding.
            var downward = upward * Matrix.Scaled(new Vector3(-1, 1, -1));
            var index = 0;
            for (var row = 0; row < Size.Y; row += TriSize)
            {
                for (var column = 0; column < Size.X; column += TriSize)
                    Instances[index++] = MoveTo(column, row) * upward;

                // After the half turn a tile reaches back from its corner along both axes, so the
                // corner goes to the far end of the band.
                for (var column = -(TriSize / 2); column < Size.X; column += TriSize)
                    Instances[index++] = MoveTo(column + TriSize, row + TriSize) * downward;
            }
        }

        private readonly Matrix MoveTo(int column, int row) =>
            Matrix.Moved(new Vector3(Scale * column, 0, TriAspect * Scale * row));
    }

    /// <summary>Finds out whether each tile shows land, water or both.</summary>
    public struct UpdateChunkDataJob : IJobBatch
    {
        public NativeArray<HTerrainVisuals.ChunkData> Chunks;
        public NativeArray<Color32> Hpixels;
        public NativeArray<Matrix> Instances;
        public Int2 Size;
        public float Scale;
        public float HeightMin;
        public float HeightRange;
        public int TriSize;

        public readonly void Execute(int start, int count) => GenerateChunkData(this, start, count);
    }

    public static void GenerateChunkData(in UpdateChunkDataJob job, int start, int count)
    {
        for (var i = start; i < start + count; i++)
        {
            var matrix = job.Instances[i];
            var (low, high) = GetHeights(job, matrix);
            var flags = HTerrainVisuals.ChunkFlags.None;
            if (high > HighestWater)
                flags |= HTerrainVisuals.ChunkFlags.Land;
            // The two limits overlap, so no tile is left without a flag; one with heights from
            // -1.9 to -1.8 gets both.
            if (low < LowestLand)
                flags |= HTerrainVisuals.ChunkFlags.Water;

            var heights = new Vector2(low, high);
            job.Chunks[i] = new HTerrainVisuals.ChunkData
            {
                H1 = heights,
                H2 = heights,
                H3 = heights,
                Centre = matrix.Point(new Vector3(job.TriSize * 0.5f, (high + low) / 2, job.TriSize * 0.5f * TriH)),
                Index = (ushort)i,
                Flags = flags,
            };
        }
    }

    private static (float Low, float High) GetHeights(in UpdateChunkDataJob job, in Matrix matrix)
    {
        var corner = new PointH(
            (int)MathF.Round(matrix[0, 3] / job.Scale), (int)MathF.Round(matrix[2, 3] / (job.Scale * TriAspect)));
        var way = matrix[0, 0] > 0 ? 1 : -1;
        int lowest = 255, highest = 0;
        for (var row = 0; row <= job.TriSize; row++)
        {
            // In a tile that points down, odd rows begin a column further left.
            var first = way > 0 ? row / 2 : -((row + 1) / 2);
            // Rows 1, 2 and 3 begin at columns 0, 1 and 1 from the corner in an upward tile, and
            // at -1, -1 and -2 in a downward one.
            for (var column = 0; column <= job.TriSize - row; column++)
            {
                // Tiles can stick out over the edge of the map; there the clamped cell counts
                // instead.
                var cell = ClampToSize(corner + new PointH(first + way * column, way * row), job.Size);
                int height = job.Hpixels[cell.GetPackedIndex(job.Size)].B;
                lowest = Math.Min(lowest, height);
                highest = Math.Max(highest, height);
            }
        }

        return (ToHeight(job, lowest), ToHeight(job, highest));

        // Blue holds whole steps of a 255th of the range: 100 with a range of 51 and a minimum of
        // -10 gives 10.
        static float ToHeight(in UpdateChunkDataJob job, int height) => height / 255f * job.HeightRange + job.HeightMin;
    }
}
