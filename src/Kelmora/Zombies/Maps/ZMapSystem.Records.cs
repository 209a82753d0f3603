namespace Kelmora.Zombies;

public partial class ZMapSystem
{
    /// <summary>Which zombies a search for the nearest one takes.</summary>
    public struct NearestFilter()
    {
        public float Range;

        /// <summary>Also those that go for nobody and came by no road.</summary>
        public bool IncludeIdle;

        /// <summary>Also kinds that never attack by themselves.</summary>
        public bool IncludeNonAggro;

        /// <summary>The zombie lies within <see cref="SourceRange"/> of this, too.</summary>
        public Vector3 SourcePosition;

        public float SourceRange = float.MaxValue;
    }

    /// <summary>Where a ray met a zombie.</summary>
    public struct RaycastHit
    {
        public uint ZombieId;
        public float Distance;
        public Vector3 HitPosition;
    }

    /// <summary>Zombies in the cells around a point, without measuring each. Never allocates.</summary>
    public struct ZombiesInRangeIterator
    {
        private const int MostCells = 100;

        private readonly ZombiesMapData _map;
        private CellInterator _cells;
        private ZombiesMapData.CellValues _items;

        internal ZombiesInRangeIterator(ZombiesMapData map, CellInterator cells)
        {
            _map = map;
            _cells = cells;
        }

        /// <summary>A record index.</summary>
        public readonly int Current => _items.Current;

        public readonly ZombiesInRangeIterator GetEnumerator() => this;

        public bool MoveNext()
        {
            for (var left = MostCells; _cells.RequireNext || !_items.MoveNext();)
            {
                if (!_cells.MoveNext())
                    return false;
                _items = _map.GetValues(CellToCellId(_cells.Current));
                if (--left == 0)
                    return false;
            }
            return true;
        }
    }
}
