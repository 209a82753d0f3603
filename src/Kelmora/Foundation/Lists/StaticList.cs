using System.Collections;

namespace Kelmora.Foundation;

/// <summary>
/// Lends the one scratch list the program keeps per element type, so that temporary lists cost no memory.
/// Dispose it to empty the list for the next borrower. Main thread only, and never two at once for one
/// element type: they would share, and empty, the same list.
/// </summary>
public readonly struct StaticList<T> : IList<T>, IReadOnlyList<T>, IDisposable
{
    private static readonly List<T> _Item = [];

    public StaticList(IReadOnlyList<T> items) => AddRange(items);

    public List<T> Items => _Item;
    public int Count => _Item.Count;
    public bool IsReadOnly => false;

    public T this[int index]
    {
        get => _Item[index];
        set => _Item[index] = value;
    }

    public void Dispose() => _Item.Clear();
    public void Clear() => _Item.Clear();
    public void Add(T item) => _Item.Add(item);
    public void AddRange(T[] items) => _Item.AddRange(items);

    public void AddRange(IReadOnlyList<T> list)
    {
        for (var i = 0; i < list.Count; i++)
            _Item.Add(list[i]);
    }

    public bool Contains(T item) => _Item.Contains(item);
    public int IndexOf(T item) => _Item.IndexOf(item);
    public void Insert(int index, T item) => _Item.Insert(index, item);
    public bool Remove(T item) => _Item.Remove(item);
    public void RemoveAt(int index) => _Item.RemoveAt(index);
    public void CopyTo(T[] array, int arrayIndex) => _Item.CopyTo(array, arrayIndex);
    public T[] ToArray() => _Item.ToArray();

    public List<T>.Enumerator GetEnumerator() => _Item.GetEnumerator();
    IEnumerator<T> IEnumerable<T>.GetEnumerator() => _Item.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => _Item.GetEnumerator();

    public static implicit operator List<T>(StaticList<T> list) => _Item;
}
