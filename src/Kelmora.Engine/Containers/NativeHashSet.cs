namespace Kelmora.Engine;

/// <summary>
/// A set that is passed on by value: all copies share the same content, and disposing one of them frees it for all.
/// </summary>
public struct NativeHashSet<T> : IDisposable
{
    private Storage? _storage;

    public NativeHashSet(int capacity) => _storage = new Storage { Items = new HashSet<T>(capacity) };

    public readonly bool IsCreated => _storage is { Items: not null };

    public readonly int Count => _storage?.Items?.Count ?? 0;

    /// <summary>Adds a value. Returns false when the set already had it.</summary>
    public readonly bool Add(T item) => Require().Add(item);

    public readonly bool Remove(T item) => Require().Remove(item);

    public readonly bool Contains(T item) => Require().Contains(item);

    public readonly void Clear() => Require().Clear();

    public readonly HashSet<T>.Enumerator GetEnumerator() => Require().GetEnumerator();

    public void Dispose()
    {
        if (_storage is not null)
            _storage.Items = null;

        _storage = null;
    }

    private readonly HashSet<T> Require() =>
        _storage?.Items ?? throw new InvalidOperationException("The set is not created.");

    private sealed class Storage
    {
        public HashSet<T>? Items;
    }
}
