namespace Kelmora.Zombies;

public partial class ZMapSystem
{
    /// <summary>Which zombies a search for the nearest one considers.</summary>
    public struct NearestFilter()
    {
        public float Range;

        /// <summary>Includes zombies that have no target and did not come by the roads.</summary>
        public bool IncludeIdle;

        /// <summary>Includes kinds that never attack by themselves.</summary>
        public bool IncludeNonAggro;

        /// <summary>A second point: the zombie also has to be within <see cref="SourceRange"/> of this one.</summary>
        public Vector3 SourcePosition;

        public float SourceRange = float.MaxValue;
    }

    /// <summary>Where a ray hit a zombie.</summary>
    public struct RaycastHit
    {
        public uint ZombieId;
        public float Distance;
        public Vector3 HitPosition;
    }

    /// <summary>The zombies in the cells around a point, without a test of each one's distance. Never allocates.</summary>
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

        /// <summary>The record index of the present zombie.</summary>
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
