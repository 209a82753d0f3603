using Kelmora.Mathematics;

namespace Kelmora.Terrain;

public partial class HTerrainSystem
{
    /// <summary>
    /// Where units can walk: what blocks each cell, and how far the next blocked cell is. Copies share the cells and the
    /// unfinished work.
    /// </summary>
    public partial struct NavData : IDisposable
    {
        /// <summary>The <see cref="Cell.Distance"/> of a cell without a blocked one near it.</summary>
        public const int MaxDistance = 31;

        public HexGrid Grid;
        public NativeArray<Cell> Cells;
        private Pending? _pending;

        public readonly Int2 Size => Grid.Size;
        public readonly XReal Scale => Grid.Scale;
        public readonly bool IsCreated => Cells.IsCreated;

        /// <summary>Grows with every change of a cell.</summary>
        public readonly int Version => _pending?.Version ?? 0;

        public readonly ref Cell this[int index] => ref Cells[index];

        public void Allocate(Int2 size, XReal scale)
        {
            Grid = new HexGrid(size, scale);
            Cells.RequireAllocate(Grid.CellCount);
            _pending = new Pending();
        }

        public void Dispose()
        {
            _pending = null;
            Cells.Dispose();
        }

        public readonly bool IsInBounds(PointH point) => Grid.IsInBounds(point);
        public readonly int ToIndex(PointH point) => Grid.ToIndex(point);
        public readonly int ToIndex(int x, int y) => Grid.ToIndex(x, y);

        /// <summary>What copies of the grid share in addition to the cells.</summary>
        private sealed class Pending
        {
            /// <summary>Cells whose change has yet to reach their neighbours.</summary>
            public NativeList<PointH> Stack = new(128);

            /// <summary>True when those cells became blocked, false when they became free.</summary>
            public bool IsAdd;

            public int Version;
        }
    }
}
