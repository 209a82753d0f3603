namespace Kelmora.Terrain;

public partial class HTerrainCollider
{
    /// <summary>Cells of one row side by side, up to but without the end.</summary>
    internal readonly record struct CellRun(int Row, int First, int End)
    {
        public int Count => End - First;

        /// <summary>Whether a cell of this run is a neighbour of a cell of the other one, which has to lie in a neighbouring row.</summary>
        public bool IsOverlap(CellRun other)
        {
            // Counted in half cells, because odd rows are shifted by one.
            var shift = (other.Row & 1) - (Row & 1);
            return 2 * other.End + shift >= 2 * First && 2 * End >= 2 * other.First + shift;
        }
    }

    /// <summary>Finds out which runs of cells are connected.</summary>
    internal sealed class GenerateAreas
    {
        private readonly List<CellRun> _runs;

        // For every run another one of the same area. A run that names itself stands for the area.
        private readonly int[] _lineAreas;
        private readonly int[] _counts;

        /// <param name="runs">Row by row, from left to right.</param>
        public GenerateAreas(List<CellRun> runs)
        {
            _runs = runs;
            _lineAreas = new int[runs.Count];
            _counts = new int[runs.Count];
            for (var i = 0; i < _lineAreas.Length; i++)
                _lineAreas[i] = i;
            Join();
            for (var i = 0; i < _lineAreas.Length; i++)
                _counts[ResolveId(i)] += runs[i].Count;
        }

        /// <summary>How many cells are connected with a run, including its own.</summary>
        public int GetCount(int run) => _counts[ResolveId(run)];

        public int ResolveId(int run)
        {
            while (_lineAreas[run] != run)
                run = _lineAreas[run] = _lineAreas[_lineAreas[run]];
            return run;
        }

        private void CombineAreas(int a, int b) => _lineAreas[ResolveId(b)] = ResolveId(a);

        private void Join()
        {
            var below = 0;
            for (var i = 0; i < _runs.Count; i++)
            {
                while (below < i && _runs[below].Row < _runs[i].Row - 1)
                    below++;
                // The last run below may also touch the next run of this row.
                for (; below < i && _runs[below].Row == _runs[i].Row - 1; below++)
                {
                    if (_runs[below].IsOverlap(_runs[i]))
                        CombineAreas(below, i);
                    if (_runs[below].End >= _runs[i].End)
                        break;
                }
            }
        }
    }
}
