using System.Collections;

namespace Kelmora.Foundation;

/// <summary>
/// A shared temporary list, one for each element type, so that no memory is allocated. Disposing it empties the
/// list for its next use. Use it only on the main thread, and never two at once with the same element type, because
/// both would be the same list.
/// </summary>
public readonly struct StaticList<T> : IList<T>, IReadOnlyList<T>, IDisposable
{
    private static readonly List<T> Shared = [];

    public StaticList(IReadOnlyList<T> items) => AddRange(items);

    public List<T> Items => Shared;
    public int Count => Shared.Count;
    public bool IsReadOnly => false;

    public T this[int index]
    {
        get => Shared[index];
        set => Shared[index] = value;
    }

    public void Dispose() => Shared.Clear();
    public void Clear() => Shared.Clear();
    public void Add(T item) => Shared.Add(item);
    public void AddRange(T[] items) => Shared.AddRange(items);

    public void AddRange(IReadOnlyList<T> list)
    {
        for (var i = 0; i < list.Count; i++)
            Shared.Add(list[i]);
    }

    public bool Contains(T item) => Shared.Contains(item);
    public int IndexOf(T item) => Shared.IndexOf(item);
    public void Insert(int index, T item) => Shared.Insert(index, item);
    public bool Remove(T item) => Shared.Remove(item);
    public void RemoveAt(int index) => Shared.RemoveAt(index);
    public void CopyTo(T[] array, int arrayIndex) => Shared.CopyTo(array, arrayIndex);
    public T[] ToArray() => Shared.ToArray();

    public List<T>.Enumerator GetEnumerator() => Shared.GetEnumerator();
    IEnumerator<T> IEnumerable<T>.GetEnumerator() => Shared.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => Shared.GetEnumerator();

    public static implicit operator List<T>(StaticList<T> list) => Shared;
}
