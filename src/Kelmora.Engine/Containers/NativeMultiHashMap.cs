namespace Kelmora.Engine;

/// <summary>
/// A dictionary with any number of values per key, which may be equal, in the order in which they were added. It is
/// passed on by value: all copies share the same content, and disposing one of them frees it for all.
/// </summary>
public struct NativeMultiHashMap<K, V> : IDisposable where K : notnull
{
    private Storage? _storage;

    public NativeMultiHashMap(int capacity) => _storage = new Storage(capacity);

    public readonly bool IsCreated => _storage is { IsFreed: false };

    /// <summary>The number of values under all keys.</summary>
    public readonly int Count => _storage?.Count ?? 0;

    public readonly void Add(K key, V value) => Require().Add(key, value);

    public readonly bool ContainsKey(K key) => Require().Chains.ContainsKey(key);

    public readonly bool TryGetFirst(K key, [MaybeNullWhen(false)] out V value, out NativeMultiHashMapIterator iterator)
    {
        var storage = Require();
        return storage.Read(storage.Chains.TryGetValue(key, out var chain) ? chain.First : 0, out value, out iterator);
    }

    /// <summary>
    /// Finds the value that follows the iterator's under the same key, even if the iterator's own value has been
    /// removed meanwhile.
    /// </summary>
    public readonly bool TryGetNext([MaybeNullWhen(false)] out V value, ref NativeMultiHashMapIterator iterator) =>
        Require().Read(iterator.Next, out value, out iterator);

    public readonly void RemoveAt(NativeMultiHashMapIterator iterator) => Require().RemoveAt(iterator.Entry);

    /// <summary>Removes all values of a key, and returns how many there were.</summary>
    public readonly int RemoveKey(K key)
    {
        var count = 0;
        for (var found = TryGetFirst(key, out _, out var iterator); found; found = TryGetNext(out _, ref iterator), count++)
            RemoveAt(iterator);

        return count;
    }

    public readonly void Clear() => Require().Clear();

    /// <summary>The values of one key, for use in foreach. The current value may be removed inside the loop.</summary>
    public readonly ValuesOfKey GetValues(K key) => new(this, key);

    /// <summary>Goes through all pairs, for use in foreach. The current pair may be removed inside the loop.</summary>
    public readonly Enumerator GetEnumerator() => new(Require());

    public void Dispose()
    {
        _storage?.Free();
        _storage = null;
    }

    private readonly Storage Require() =>
        _storage is { IsFreed: false } storage ? storage : throw new InvalidOperationException("The map is not created.");

    public struct ValuesOfKey
    {
        private readonly NativeMultiHashMap<K, V> _map;
        private readonly K _key;
        private NativeMultiHashMapIterator _iterator;
        private V? _current;
        private bool _isStarted;

        internal ValuesOfKey(NativeMultiHashMap<K, V> map, K key)
        {
            _map = map;
            _key = key;
        }

        public readonly V Current => _current!;

        public readonly ValuesOfKey GetEnumerator() => this;

        public bool MoveNext()
        {
            if (_isStarted)
                return _map.TryGetNext(out _current, ref _iterator);

            _isStarted = true;
            return _map.TryGetFirst(_key, out _current, out _iterator);
        }
    }

    public struct Enumerator
    {
        private readonly Storage _storage;
        private int _entry;

        internal Enumerator(Storage storage) => _storage = storage;

        public readonly KeyValuePair<K, V> Current => new(_storage.Entries[_entry].Key, _storage.Entries[_entry].Value);

        public bool MoveNext()
        {
            while (++_entry <= _storage.Used)
            {
                if (_storage.Entries[_entry].IsUsed)
                    return true;
            }

            return false;
        }
    }

    internal struct Entry
    {
        public K Key;
        public V Value;
        public int Previous;
        public int Next;
        public bool IsUsed;
    }

    internal record struct Chain(int First, int Last);

    /// <summary>
    /// Stores the entries, linked per key in both directions. Entry 0 is never used, so that the index 0 can mean
    /// "none".
    /// </summary>
    internal sealed class Storage(int capacity)
    {
        public readonly Dictionary<K, Chain> Chains = new(capacity);
        public Entry[] Entries = new Entry[capacity + 1];
        public int Used;
        public int Count;
        public bool IsFreed;
        private int _firstFree;

        public void Add(K key, V value)
        {
            var index = _firstFree;
            if (index != 0)
                _firstFree = Entries[index].Next;
            else if ((index = ++Used) == Entries.Length)
                Array.Resize(ref Entries, Math.Max(8, Entries.Length * 2));

            var isKnown = Chains.TryGetValue(key, out var chain);
            if (isKnown)
                Entries[chain.Last].Next = index;

            Entries[index] = new Entry { Key = key, Value = value, Previous = chain.Last, IsUsed = true };
            Chains[key] = new Chain(isKnown ? chain.First : index, index);
            Count++;
        }

        public bool Read(int index, [MaybeNullWhen(false)] out V value, out NativeMultiHashMapIterator iterator)
        {
            if (index == 0)
            {
                value = default;
                iterator = default;
                return false;
            }

            ref var entry = ref Entries[index];
            value = entry.Value;
            iterator = new NativeMultiHashMapIterator(index, entry.Next);
            return true;
        }

        public void RemoveAt(int index)
        {
            ref var entry = ref Entries[index];
            if (!entry.IsUsed)
                throw new InvalidOperationException("The entry is no longer in the map.");

            var chain = Chains[entry.Key];
            if (chain.First == index && chain.Last == index)
                Chains.Remove(entry.Key);
            else if (chain.First == index)
                Chains[entry.Key] = chain with { First = entry.Next };
            else if (chain.Last == index)
                Chains[entry.Key] = chain with { Last = entry.Previous };

            if (entry.Previous != 0)
                Entries[entry.Previous].Next = entry.Next;
            if (entry.Next != 0)
                Entries[entry.Next].Previous = entry.Previous;

            entry = new Entry { Next = _firstFree };
            _firstFree = index;
            Count--;
        }

        public void Clear()
        {
            Chains.Clear();
            Array.Clear(Entries, 0, Used + 1);
            Used = Count = _firstFree = 0;
        }

        public void Free()
        {
            IsFreed = true;
            Chains.Clear();
            Entries = [];
            Used = Count = 0;
        }
    }
}
