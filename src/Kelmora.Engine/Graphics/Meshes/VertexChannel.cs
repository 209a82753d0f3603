namespace Kelmora.Engine.Graphics;

/// <summary>One value for each vertex, in an array that grows when needed and is reused.</summary>
internal struct VertexChannel<T> where T : unmanaged
{
    private T[]? _items;

    public int Count { get; private set; }

    public readonly Span<T> Items => _items.AsSpan(0, Count);

    public void Set(ReadOnlySpan<T> values)
    {
        Resize(values.Length);
        values.CopyTo(_items);
    }

    /// <summary>Sets the number of values. Present values are kept; new ones are undefined.</summary>
    public void Resize(int count)
    {
        if (_items is null || _items.Length < count)
            Array.Resize(ref _items, Math.Max(count, (_items?.Length ?? 0) * 2));
        Count = count;
    }

    public void Clear() => Count = 0;

    public readonly void CopyTo(List<T> list)
    {
        list.Clear();
        list.AddRange(Items);
    }
}
