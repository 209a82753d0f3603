/*
 * Resets, copies and measures the terrain's cells through batch jobs whose unit of work is a row.
 * Each public method returns early when the terrain isn't loaded, and otherwise waits for its
 * jobs, so the result is complete on return. Reset and copy clamp their rectangle first, and their
 * jobs count rows from its top, not from that of the terrain. Whole rows are handled as spans,
 * which relies on the cells of a row lying side by side in memory.
 */
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

/// <summary>Changes many cells at once, row by row on the worker threads.</summary>
public partial class HTerrainSystem
{
    public void ResetHeightmap() => ResetHeightmap(new RectInt(0, 0, Width, Height));

    /// <summary>Makes a rectangle of cells flat, walkable and of the first kind of ground.</summary>
    public virtual void ResetHeightmap(RectInt range)
    {
        if (!IsLoaded)
            return;

        // The jobs slice the arrays straight from this rectangle, so it must lie within the grid
        // before they are scheduled.
        range = HeightMap.Grid.ClampRange(range);
        var heights = new ResetHeightmapJob { Range = range, HeightMap = HeightMap }.ScheduleBatchBetter(range.Height, 1);
        // A terrain may have no NavMap. The default handle then stands for no work, and Combine
        // still waits for the heights.
        var ways = NavMap.IsCreated
            ? new ResetNavMapJob { Range = range, NavMap = NavMap }.ScheduleBatchBetter(range.Height, 1)
            : default;
        JobHandle.Combine(heights, ways).Complete();
    }

    /// <summary>Copies the kinds of ground and a rectangle of cells from a terrain of the same size.</summary>
    public void CopyHeightmapFrom(HTerrainSystem source, RectInt range)
    {
        if (!IsLoaded)
            return;

        // Cells store only an index into this table, so the table has to come along with them. It
        // is copied whole, and cells outside the rectangle then look up their ids in the new
        // table. CopyTo throws if the target table is shorter than the source.
        source.TypeData.TerrainTypes.AsSpan().CopyTo(TypeData.TerrainTypes.AsSpan());
        range = HeightMap.Grid.ClampRange(range);
        // Only heights, cliffs and ground cells are copied; the NavMap stays as it was.
        new CopyHeightmapJob { Range = range, Source = source.HeightMap, Target = HeightMap }
            .ScheduleBatchBetter(range.Height, 1)
            .Complete();
    }

    /// <summary>The lowest and highest ground, with height 0 always in between.</summary>
    public HeightMetaData ComputeHeightMetadata()
    {
        if (!IsLoaded)
            return default;

        // Each row has its own entry, so workers never write to the same one and need no lock.
        var rows = new NativeArray<HeightMetaData>(Height);
        new HeightMetadataSingularJob { HeightMap = HeightMap, Rows = rows }.ScheduleBatchBetter(Height, 1).Complete();

        // Starting from 0 and 0 is what keeps height 0 in the range: rows between -64 and -10 give
        // -64 to 0.
        var result = default(HeightMetaData);
        foreach (var row in rows)
            result = new(Math.Min(result.MinValue, row.MinValue), Math.Max(result.MaxValue, row.MaxValue));

        return result;
    }

    /// <summary>A range of heights in 32nds of a metre.</summary>
    public readonly record struct HeightMetaData(int MinValue, int MaxValue);

    private struct ResetHeightmapJob : IJobBatch
    {
        public RectInt Range;
        public HeightData HeightMap;

        public readonly void Execute(int start, int count)
        {
            var ground = default(HeightData.TypeCell);
            // Full intensity of ground 0. SetType also leaves the rotation and flags at zero.
            ground.SetType(0, 255);
            for (var row = start; row < start + count; row++)
            {
                var first = HeightMap.Grid.ToIndex(Range.X, Range.Y + row);
                HeightMap.HeightCells.AsSpan(first, Range.Width).Clear();
                HeightMap.CliffCells.AsSpan(first, Range.Width).Clear();
                HeightMap.TypeCells.AsSpan(first, Range.Width).Fill(ground);
            }
        }
    }

    private struct ResetNavMapJob : IJobBatch
    {
        public RectInt Range;
        public NavData NavMap;

        public readonly void Execute(int start, int count)
        {
            // Overwrites what the cells held, so obstacles marked there before are gone and must
            // be registered again.
            for (var row = start; row < start + count; row++)
                NavMap.Cells.AsSpan(NavMap.ToIndex(Range.X, Range.Y + row), Range.Width).Fill(NavData.Cell.Free);
        }
    }

    private struct CopyHeightmapJob : IJobBatch
    {
        public RectInt Range;
        public HeightData Source;
        public HeightData Target;

        public readonly void Execute(int start, int count)
        {
            for (var row = start; row < start + count; row++)
            {
                // The index comes from the source's grid and is used for both terrains, which is
                // why their sizes must match.
                var first = Source.Grid.ToIndex(Range.X, Range.Y + row);
                Source.HeightCells.AsSpan(first, Range.Width).CopyTo(Target.HeightCells.AsSpan(first, Range.Width));
                Source.CliffCells.AsSpan(first, Range.Width).CopyTo(Target.CliffCells.AsSpan(first, Range.Width));
                Source.TypeCells.AsSpan(first, Range.Width).CopyTo(Target.TypeCells.AsSpan(first, Range.Width));
            }
        }
    }

    private struct HeightMetadataSingularJob : IJobBatch
    {
        public HeightData HeightMap;
        public NativeArray<HeightMetaData> Rows;

        public readonly void Execute(int start, int count)
        {
            for (var row = start; row < start + count; row++)
            {
                // The extremes start the wrong way round, so that the first cell replaces both. A
                // row without cells would keep them and leave the merged result unchanged.
                int lowest = short.MaxValue, highest = short.MinValue;
                foreach (var cell in HeightMap.HeightCells.AsSpan(row * HeightMap.Width, HeightMap.Width))
                {
                    lowest = Math.Min(lowest, cell.Height);
                    highest = Math.Max(highest, cell.Height);
                }

                Rows[row] = new HeightMetaData(lowest, highest);
            }
        }
    }
}
