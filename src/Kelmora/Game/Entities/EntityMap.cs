namespace Kelmora;

/// <summary>Finds the entities near a position quickly, by dividing the ground into cells.</summary>
public sealed class EntityMap : Component
{
    private const float CellSize = 16;
    private const int KeyStride = 256;

    private readonly Dictionary<ushort, List<MonoEntity>> _cells = [];

    // The key of the cell in which each entity was registered. The entity may have moved since.
    private readonly Dictionary<MonoEntity, ushort> _keys = new(ReferenceEqualityComparer.Instance);

    public void Register(MonoEntity entity, Vector3 position, bool enable)
    {
        if (_keys.Remove(entity, out var old))
            _cells[old].Remove(entity);
        if (!enable)
            return;
        var key = GetIndex(position);
        _keys[entity] = key;
        if (!_cells.TryGetValue(key, out var cell))
            _cells[key] = cell = [];
        cell.Add(entity);
    }

    /// <summary>
    /// The cell that contains a position. Coordinates are rounded toward 0, so cells at 0 are twice as wide.
    /// </summary>
    public static (int X, int Z) GetCell(Vector3 pos) => ((int)(pos.X / CellSize), (int)(pos.Z / CellSize));

    public static ushort GetIndex(Vector3 pos) => GetIndex(GetCell(pos));

    /// <summary>
    /// The key of a cell. Distant cells can share a key, so a lookup has to check the distance as well.
    /// </summary>
    public static ushort GetIndex((int X, int Z) cell) => unchecked((ushort)(cell.X + KeyStride * cell.Z));

    /// <summary>Lists the entities in all cells that are touched by the square around the position.</summary>
    public RangeEnumerator GetEnumerator(Vector3 pos, float range) =>
        new(this, GetCell(pos - new Vector3(range)), GetCell(pos + new Vector3(range)));

    public struct RangeEnumerator(EntityMap map, (int X, int Z) cellMin, (int X, int Z) cellMax)
    {
        private (int X, int Z) _cell = (cellMin.X - 1, cellMin.Z);
        private List<MonoEntity>? _values;
        private int _next;

        public readonly MonoEntity Current => _values![_next - 1];

        public readonly RangeEnumerator GetEnumerator() => this;

        public bool MoveNext()
        {
            while (_values is null || _next >= _values.Count)
            {
                if (++_cell.X > cellMax.X)
                {
                    _cell.X = cellMin.X;
                    if (++_cell.Z > cellMax.Z)
                        return false;
                }
                map._cells.TryGetValue(GetIndex(_cell), out _values);
                _next = 0;
            }
            _next++;
            return true;
        }
    }
}
