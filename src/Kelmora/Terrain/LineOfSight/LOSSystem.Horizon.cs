using Kelmora.Mathematics;

namespace Kelmora.Terrain;

public partial class LOSSystem
{
    /// <summary>
    /// Finds the cells that are higher than a viewer's eyes and form his horizon, in clockwise order from the west. Of all
    /// that lie in one direction the nearest counts.
    /// </summary>
    internal sealed class Horizon
    {
        private const ushort LastNorth = 32766;

        /// <summary>The sector that each point covers, as its viewer sees it.</summary>
        public readonly NativeList<Sector> Sectors = new(1024);

        private readonly NativeList<(int First, int Last)> _rows = new(64);
        private NativePriorityQueueNoHeap<ushort, Point2S> _queue = new(32);
        private NativeArray<TerrainCell> _cells;
        private NativeList<OcclusionPoint> _points;
        private Sizing _sizing;
        private int _firstRow, _lastRow;

        public void Begin(Sizing sizing, NativeArray<TerrainCell> cells, NativeList<OcclusionPoint> points)
        {
            _sizing = sizing;
            _cells = cells;
            _points = points;
            _rows.Resize(sizing.Size.Y);
            Sectors.Clear();
        }

        /// <summary>Begins a new viewer. Called before his rows are added.</summary>
        public void BeginViewer() => (_firstRow, _lastRow) = (int.MaxValue, -1);

        /// <summary>
        /// Adds a row of cells that may hide something from the viewer. Its ends are moved in to the first and last cell that do.
        /// </summary>
        public void AddRow(in Viewer viewer, int row, int first, int last)
        {
            while (first <= last && !Hides(viewer, last, row))
                last--;
            while (first <= last && !Hides(viewer, first, row))
                first++;
            if (first > last)
                return;
            // No cell of the rows between hides anything.
            for (var y = _lastRow + 1; _lastRow >= 0 && y < row; y++)
                _rows[y] = (0, -1);
            _rows[row] = (first, last);
            _firstRow = Math.Min(_firstRow, row);
            _lastRow = row;
        }

        public bool IsEmpty => _lastRow < 0;

        public ArrayRange GenerateOccluderPoints(in Viewer viewer)
        {
            var start = _points.Length;
            var row = viewer.Cell.Y;
            AppendWaveStart(viewer, Math.Max(_firstRow, Math.Min(_lastRow, row - 1)), _lastRow, 1);
            var north = GenerateOccluders(viewer, start, 1);
            AppendWaveStart(viewer, _firstRow, Math.Max(_firstRow, Math.Min(_lastRow, row + 1)), -1);
            var south = GenerateOccluders(viewer, start, -1);
            if (north > 0 && south > 0)
                ApplyOcclusion(Sectors[start], start + 1);
            return new((ushort)start, (ushort)(_points.Length - start));
        }

        private void AppendWaveStart(in Viewer viewer, int from, int to, int direction)
        {
            _queue.Clear();
            for (var y = from; y <= to; y++)
            {
                var (first, last) = _rows[y];
                if (first <= last)
                    Append(viewer, new(direction < 0 ? last : first, y), direction);
            }
        }

        /// <summary>
        /// Adds a cell to the sweep if it lies in the half that is swept. The northern half is swept from west to east, the southern one
        /// back.
        /// </summary>
        private void Append(in Viewer viewer, Int2 cell, int direction)
        {
            var end = viewer.GetOccluder(cell).End;
            if (end <= LastNorth == direction > 0)
                _queue.Insert(new Point2S((short)cell.X, (short)cell.Y), end);
        }

        private int GenerateOccluders(in Viewer viewer, int start, int direction)
        {
            var count = 0;
            while (!_queue.IsEmpty)
            {
                var next = _queue.Pop();
                var cell = new Int2(next.X, next.Y);
                var sector = viewer.GetOccluder(cell);
                count = Math.Max(count - ApplyOcclusion(sector, start), 0) + 1;
                _points.Add(new(cell, 0));
                Sectors.Add(sector);

                var (first, last) = _rows[cell.Y];
                var x = cell.X + direction;
                while (x >= first && x <= last && !IsHigher(viewer, x, cell.Y))
                    x += direction;
                if (x >= first && x <= last)
                    Append(viewer, new(x, cell.Y), direction);
            }
            return count;
        }

        /// <summary>Removes the last points that a new one hides, and returns how many.</summary>
        private int ApplyOcclusion(Sector cell, int first)
        {
            var sectors = Sectors.AsSpan();
            var kept = sectors.Length;
            while (kept > first && cell.Contains(sectors[kept - 1].End))
                kept--;
            var last = sectors.Length - 1;
            while (last >= kept && cell.Contains(sectors[last].Start))
                last--;
            if (last < kept)
                return Cut(kept);

            var nearest = last;
            for (var i = last; i >= kept; i--)
            {
                if (sectors[i].Distance2 < cell.Distance2)
                    return Cut(i + 1);
                if (sectors[i].Distance2 <= sectors[nearest].Distance2)
                    nearest = i;
            }
            return Cut(nearest + 1);
        }

        private int Cut(int length)
        {
            var removed = Sectors.Length - length;
            Sectors.Resize(length);
            _points.Resize(length);
            return removed;
        }

        private bool Hides(in Viewer viewer, int x, int y) => IsHigher(viewer, x, y) && viewer.IsInReach(new(x, y));

        /// <summary>Whether a cell can hide something from a viewer. The cell on which he stands never does.</summary>
        private bool IsHigher(in Viewer viewer, int x, int y) =>
            _cells[x + y * _sizing.Size.X].HeightG > viewer.Top && (x != viewer.Cell.X || y != viewer.Cell.Y);
    }
}
