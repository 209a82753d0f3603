/*
 * Sorts the chunks of a changed area by the work that their cells still need, one viewer of a side
 * after the other. Each viewer's reach is clipped to the map, his horizon is built from the land
 * in it, and then each changed chunk in reach gets flags in NewGridState and, unless he sees it
 * whole, his id in the simple or the complex list. The horizon object is shared by the viewers, so
 * it is begun once for the job and again for each viewer. Flags are only added here, never
 * cleared.
 */
using static Kelmora.Terrain.LOS;

namespace Kelmora.Terrain;

public partial class LOSSystem
{
    /// <summary>
    /// Fills the low byte, and the two flags below lie above it, so they can stand together: 0x30FF
    /// is a chunk that one viewer sees whole after others were listed as simple and complex.
    /// </summary>
    private const uint IsSeenWhole = 0xFF;
    private const uint HasSimple = 0x1000;
    private const uint HasComplex = 0x2000;

    /// <summary>
    /// Finds out for every chunk around a change which viewers reach it, and from which of them something may hide there. Most
    /// chunks are seen whole or not at all, so that their cells need no test.
    /// </summary>
    public struct FillGridData(LOSSystem system, LOSContext context, RectInt chunks) : IJob
    {
        /// <summary>
        /// Read from the system once, when the job is made, so a later change of its origin doesn't
        /// reach this job. The context is read only when the job runs.
        /// </summary>
        private readonly Sizing _size = system.Size;
        private readonly Int2 _worldOffset = system.WorldOffsetG;
        private readonly Int2 _obstructionOffset = system.ObstructionOffsetG;
        private readonly NativeArray<TerrainCell> _cells = system.TerrainCells;
        private readonly NativeArray<TerrainChunk> _chunks = system.TerrainChunks;

        public readonly void Execute()
        {
            context.Horizon.Begin(_size, _cells, context.OcclusionPoints);
            foreach (var (id, agent) in context.Agents)
                Add(id, new(agent, _worldOffset, _obstructionOffset, _size));
        }

        private readonly void Add(int id, in Viewer viewer)
        {
            var (width, height) = _size.Size;
            var range = viewer.Reach - RangeSpread;
            var low = HexGridHelper.PosGToHGrid(viewer.Place - new Int2(range + 20, range + 20), _size.ScaleG);
            var high = HexGridHelper.PosGToHGrid(viewer.Place + new Int2(viewer.Reach, viewer.Reach), _size.ScaleG);
            if (high.X < 0 || high.Y < 0 || low.X >= width || low.Y >= height)
                return;
            var area = RectInt.FromMinMax(Math.Max(low.X, 0), Math.Max(low.Y, 0), Math.Min(high.X, width - 1), Math.Min(high.Y, height - 1));

            // The largest values of the area are inclusive, those of the changed chunks exclusive,
            // hence the -1 here and the >= below. A viewer who misses the change is dropped before
            // his horizon is built.
            int firstRow = Math.Max(area.YMin / ChunkSize, chunks.YMin), lastRow = Math.Min(area.YMax / ChunkSize, chunks.YMax - 1);
            if (firstRow > lastRow || area.XMin / ChunkSize >= chunks.XMax || area.XMax / ChunkSize < chunks.XMin)
                return;

            var horizon = context.Horizon;
            horizon.BeginViewer();
            // Goes through the whole reach and not just the changed rows, because a hill outside
            // the change can hide land inside it. Rows of chunks with nothing above the viewer's
            // top are skipped.
            for (var y = area.YMin / ChunkSize; y <= area.YMax / ChunkSize; y++)
                if (GetChunks(viewer, area, y) is var (first, last) && HasHigher(viewer, first, last, y))
                    AddRows(viewer, area, y);

            // An empty run means that nothing hides land from this viewer; then no range is stored
            // for him and no chunk becomes complex.
            var run = horizon.IsEmpty ? default : horizon.GenerateOccluderPoints(viewer);
            if (run.Length > 0)
                context.GridAgentsComplexOcclusionRange[id] = run;
            for (var y = firstRow; y <= lastRow; y++)
            {
                var (first, last) = GetChunks(viewer, area, y);
                for (var x = Math.Max(first, chunks.XMin); x <= Math.Min(last, chunks.XMax - 1); x++)
                    AddToChunk(id, viewer, new(x, y), run);
            }
        }

        /// <summary>How many cells a viewer sees to each side at most, where rows up and down count as well.</summary>
        private readonly int GetDiamond(in Viewer viewer) => viewer.Reach * 10 / (7 * _size.ScaleG);

        /// <summary>The first and the last chunk of a row that a viewer reaches.</summary>
        private readonly (int First, int Last) GetChunks(in Viewer viewer, RectInt area, int y)
        {
            // Takes the row of cells nearest to the viewer, where his reach is widest. With chunks
            // of 8 cells and a viewer in row 20, chunk row 1 is judged by row 15.
            var row = Math.Clamp(viewer.Cell.Y, y * ChunkSize, y * ChunkSize + ChunkSize - 1);
            // The reach narrows by a cell for each row. With a reach of 280 and a scale of 20, it
            // is 20 cells in the viewer's own row and 15 five rows away.
            var half = GetDiamond(viewer) - Math.Abs(row - viewer.Cell.Y);
            var first = Math.Max((viewer.Cell.X - half) / ChunkSize, area.XMin / ChunkSize);
            var last = Math.Min((viewer.Cell.X + half) / ChunkSize, area.XMax / ChunkSize);
            // The next rows are shifted by half a cell.
            var reach = viewer.Reach + _size.ScaleG / 2;
            // Drops outer chunks whose nearest column is out of reach. The test for first < last
            // stops before the last remaining chunk is dropped.
            while (first < last && first * ChunkSize + ChunkSize - 1 < viewer.Cell.X
                && viewer.GetDistance2(new(first * ChunkSize + ChunkSize - 1, row)) >= reach * reach)
                first++;
            while (first < last && last * ChunkSize > viewer.Cell.X && viewer.GetDistance2(new(last * ChunkSize, row)) >= reach * reach)
                last--;
            return (first, last);
        }

        private readonly bool HasHigher(in Viewer viewer, int first, int last, int y)
        {
            for (var x = first; x <= last; x++)
                if (_chunks[ToIndex(x, y, _size.ChunkSize)].MaxHeightG > viewer.Top)
                    return true;
            return false;
        }

        private readonly void AddRows(in Viewer viewer, RectInt area, int chunkY)
        {
            var diamond = GetDiamond(viewer);
            for (var y = chunkY * ChunkSize; y < Math.Min((chunkY + 1) * ChunkSize, _size.Size.Y); y++)
            {
                var half = diamond - Math.Abs(y - viewer.Cell.Y);
                context.Horizon.AddRow(viewer, y, Math.Max(area.XMin, viewer.Cell.X - half), Math.Min(area.XMax, viewer.Cell.X + half));
            }
        }

        private readonly void AddToChunk(int id, in Viewer viewer, Int2 chunk, ArrayRange run)
        {
            var index = ToIndex(chunk, _size.ChunkSize);
            ref var state = ref context.NewGridState[index];
            // Another viewer can't add anything to a chunk that is seen whole, so it is left
            // alone. Ids listed before that stay in the lists.
            if ((state & IsSeenWhole) == IsSeenWhole)
                return;
            // Hiding is tested before distance, since even a chunk close to the viewer can lie
            // behind something.
            if (run.Length > 0 && MayHideIn(viewer, chunk, run))
            {
                context.GridAgentsComplex.Add(index, id);
                state |= HasComplex;
            }
            else if (IsInCore(viewer, chunk))
                state |= IsSeenWhole;
            else
            {
                context.GridAgentsSimple.Add(index, id);
                state |= HasSimple;
            }
        }

        /// <summary>Whether a viewer sees even the farthest corner of a chunk clearly.</summary>
        private readonly bool IsInCore(in Viewer viewer, Int2 chunk)
        {
            int x0 = chunk.X * ChunkSize * _size.ScaleG, x1 = x0 + ChunkSize * _size.ScaleG;
            int y0 = HexGridHelper.GridToWorldY(chunk.Y * ChunkSize * _size.ScaleG), y1 = HexGridHelper.GridToWorldY((chunk.Y + 1) * ChunkSize * _size.ScaleG);
            // The farther edge is the one across the middle from the viewer: between 0 and 160, a
            // viewer at 30 is measured to 160, so dx is -130. The squares are summed as long so
            // that they don't overflow.
            long dx = viewer.Place.X - (viewer.Place.X < (x0 + x1) / 2 ? x1 : x0);
            long dy = viewer.Place.Y - (viewer.Place.Y < (y0 + y1) / 2 ? y1 : y0);
            return dx * dx + dy * dy <= viewer.Core2;
        }

        /// <summary>Whether a part of a chunk lies behind something on a viewer's horizon.</summary>
        private readonly bool MayHideIn(in Viewer viewer, Int2 chunk, ArrayRange run)
        {
            var first = chunk * ChunkSize - viewer.Cell;
            var last = Int2.Min(chunk * ChunkSize + new Int2(ChunkSize, ChunkSize), _size.Size) - new Int2(1, 1) - viewer.Cell;
            var points = context.OcclusionPoints.AsSpan().Slice(run.Offset, run.Length);
            // Around the viewer himself a chunk has no first and last direction, so only points
            // within this same chunk count.
            if (first is { X: <= 0, Y: <= 0 } && last is { X: >= 0, Y: >= 0 })
            {
                foreach (var point in points)
                    if (GridToChunkId(point.GetPoint()) == chunk)
                        return true;
                return false;
            }

            // The far edge is one past the last cell. Cells 3 to 6 across and -1 to 2 up have
            // edges 3 to 7 and -1 to 3, seen from (3, 3) round to (3, -1), which is 24573 to
            // 35494.
            var (low, high) = (first * Granularity, (last + new Int2(1, 1)) * Granularity);
            var start = QuadGridHelper.GetStartAngleMinMax(low, high, false);
            var end = QuadGridHelper.GetStartAngleMinMax(low, high, true);
            // Sectors and points share one run, so the same index means the same obstruction.
            var sectors = context.Horizon.Sectors.AsSpan().Slice(run.Offset, run.Length);
            for (var i = 0; i < points.Length; i++)
                if (ReachesBehind(points[i].GetPoint() - viewer.Cell, first, last) && MathHelper.IsAngleOverlap(sectors[i].Start, sectors[i].End, start, end))
                    return true;
            return false;
        }

        /// <summary>Whether a part of a chunk is as far from the viewer as a point, or farther, on both axes.</summary>
        private static bool ReachesBehind(Int2 point, Int2 first, Int2 last)
        {
            var alongX = point.X > 0 ? last.X >= point.X : first.X <= point.X;
            var alongY = point.Y > 0 ? last.Y >= point.Y : first.Y <= point.Y;
            // A zero on the shorter axis gives no side, so that axis is ignored: the point (5, 0)
            // reaches a chunk from (4, 1) to (11, 8), although its first row is above 0.
            return Math.Abs(point.Y) <= Math.Abs(point.X) ? alongX && (point.Y == 0 || alongY) : alongY && (point.X == 0 || alongX);
        }
    }
}
