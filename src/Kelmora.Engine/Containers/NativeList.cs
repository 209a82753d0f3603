namespace Kelmora.Engine;

/// <summary>
/// A list that is passed on by value: all copies share the same length and content, and disposing one of them frees it
/// for all. Items gained by <see cref="Resize"/> are not cleared.
/// </summary>
public struct NativeList<T> : IDisposable
{
    private Storage? _storage;

    public NativeList(int capacity) => _storage = new Storage { Items = new T[capacity] };

    public readonly bool IsCreated => _storage is { Items: not null };

    public readonly int Length => _storage?.Count ?? 0;

    public readonly ref T this[int index] => ref AsSpan()[index];

    public readonly void Add(T item)
    {
        var storage = Require();
        if (storage.Count == storage.Items!.Length)
            storage.Reserve(storage.Count + 1);

        storage.Items[storage.Count++] = item;
    }

    public readonly void AddRange(ReadOnlySpan<T> items)
    {
        var start = Length;
        Resize(start + items.Length);
        items.CopyTo(AsSpan()[start..]);
    }

    /// <summary>Sets the length. Items gained by this keep whatever value was there before.</summary>
    public readonly void Resize(int length)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(length);
        var storage = Require();
        storage.Reserve(length);
        storage.Count = length;
    }

    public readonly void Insert(int index, T item)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan((uint)index, (uint)Length, nameof(index));
        Resize(Length + 1);
        var items = AsSpan();
        items[index..^1].CopyTo(items[(index + 1)..]);
        items[index] = item;
    }

    /// <summary>Removes one item and keeps the order of the others.</summary>
    public readonly void RemoveAt(int index) => RemoveRange(index, 1);

    public readonly void RemoveRange(int index, int count)
    {
        var items = AsSpan();
        items[(index + count)..].CopyTo(items.Slice(index, items.Length - index - count));
        Resize(items.Length - count);
    }

    /// <summary>Removes one item in constant time, by moving the last one to its place.</summary>
    public readonly void RemoveAtSwapBack(int index)
    {
        var items = AsSpan();
        items[index] = items[^1];
        Resize(items.Length - 1);
    }

    public readonly void Clear() => Require().Count = 0;

    public readonly Span<T> AsSpan() => _storage is { } storage ? new Span<T>(storage.Items, 0, storage.Count) : default;

    /// <summary>The present content as an array. It shares the list's storage until the list has to grow.</summary>
    public readonly NativeArray<T> AsArray() => Slice(0, Length);

    /// <summary>
    /// A part of the present content as an array. It shares the list's storage until the list has to grow.
    /// </summary>
    public readonly NativeArray<T> Slice(int start, int length)
    {
        _ = AsSpan().Slice(start, length);
        return _storage is { Items: { } items } ? new NativeArray<T>(items, start, length) : default;
    }

    public readonly Span<T>.Enumerator GetEnumerator() => AsSpan().GetEnumerator();

    public void Dispose()
    {
        if (_storage is not null)
        {
            _storage.Items = null;
            _storage.Count = 0;
        }

        _storage = null;
    }

    private readonly Storage Require() =>
        _storage is { Items: not null } storage ? storage : throw new InvalidOperationException("The list is not created.");

    private sealed class Storage
    {
        public T[]? Items;
        public int Count;

        public void Reserve(int length)
        {
            if (length > Items!.Length)
                Array.Resize(ref Items, (int)Math.Min(Math.Max(Math.Max(length, 4), Items.Length * 2L), Array.MaxLength));
        }
    }
}
