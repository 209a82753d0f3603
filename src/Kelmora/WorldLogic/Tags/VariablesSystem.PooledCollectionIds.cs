namespace Kelmora.WorldLogic;

public sealed partial class VariablesSystem
{
    /// <summary>Assigns small ids to objects. The id that was freed last is assigned next.</summary>
    private sealed class PooledCollectionIds<T> where T : class
    {
        public const int None = -1;

        private readonly List<T?> _items = [];
        private readonly Dictionary<T, int> _idMappings = new(ReferenceEqualityComparer.Instance);
        private readonly Stack<int> _unallocatedIds = new();

        public int Register(T item)
        {
            if (_unallocatedIds.TryPop(out var id))
                _items[id] = item;
            else
            {
                id = _items.Count;
                _items.Add(item);
            }
            _idMappings[item] = id;
            return id;
        }

        /// <summary>
        /// Removes the object and returns its id, or -1 when it had none. The id still leads to the
        /// object until the id is freed.
        /// </summary>
        public int Deregister(T item) => _idMappings.Remove(item, out var id) ? id : None;

        public void Free(int id)
        {
            _items[id] = null;
            _unallocatedIds.Push(id);
        }

        public int GetId(T item) => _idMappings.TryGetValue(item, out var id) ? id : None;

        public T? GetItem(int id) => (uint)id < (uint)_items.Count ? _items[id] : null;
    }
}
