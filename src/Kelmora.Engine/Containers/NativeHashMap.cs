namespace Kelmora.Engine;

/// <summary>
/// A dictionary that is passed on by value: all copies share the same content, and disposing one of them frees it for
/// all.
/// </summary>
public struct NativeHashMap<K, V> : IDisposable where K : notnull
{
    private Storage? _storage;

    public NativeHashMap(int capacity) => _storage = new Storage { Items = new Dictionary<K, V>(capacity) };

    public readonly bool IsCreated => _storage is { Items: not null };

    public readonly int Count => _storage?.Items?.Count ?? 0;

    public readonly V this[K key]
    {
        get => Require()[key];
        set => Require()[key] = value;
    }

    /// <summary>Adds a value, unless the key already has one; returns false in that case.</summary>
    public readonly bool TryAdd(K key, V value) => Require().TryAdd(key, value);

    public readonly bool TryGetValue(K key, [MaybeNullWhen(false)] out V value) => Require().TryGetValue(key, out value);

    public readonly bool ContainsKey(K key) => Require().ContainsKey(key);

    public readonly bool Remove(K key) => Require().Remove(key);

    public readonly void Clear() => Require().Clear();

    public readonly Dictionary<K, V>.Enumerator GetEnumerator() => Require().GetEnumerator();

    public void Dispose()
    {
        if (_storage is not null)
            _storage.Items = null;

        _storage = null;
    }

    private readonly Dictionary<K, V> Require() =>
        _storage?.Items ?? throw new InvalidOperationException("The map is not created.");

    private sealed class Storage
    {
        public Dictionary<K, V>? Items;
    }
}
