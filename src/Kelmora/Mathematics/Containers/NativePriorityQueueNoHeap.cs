namespace Kelmora.Mathematics;

/// <summary>Hands out values in ascending order of their keys. Clearing keeps the storage for the next sweep.</summary>
public struct NativePriorityQueueNoHeap<K, V>(int cap) : IDisposable where K : IComparable<K>
{
    /// <summary>The number of elements.</summary>
    public int n;

    /// <summary>A binary heap whose root lies at 1; the children of i lie at 2i and 2i + 1.</summary>
    public NativeArray<Element> heap = new(cap);

    public readonly bool IsEmpty => n == 0;

    public void Insert(V v, K k)
    {
        if (++n >= heap.Length)
            IncreaseCapacity();

        heap[n] = new Element(k, v);
        MoveUp(n);
    }

    /// <summary>Removes the value with the smallest key. The queue must not be empty.</summary>
    public V Pop()
    {
        var value = heap[1].Value;
        heap[1] = heap[n--];
        MoveDown(1);
        return value;
    }

    public void Clear() => n = 0;

    public void Dispose() => heap.Dispose();

    private readonly void MoveUp(int i)
    {
        for (; i > 1 && heap[i / 2].Key.CompareTo(heap[i].Key) > 0; i /= 2)
            Swap(i, i / 2);
    }

    private readonly void MoveDown(int i)
    {
        while (2 * i <= n)
        {
            var child = 2 * i;
            if (child + 1 <= n && heap[child + 1].Key.CompareTo(heap[child].Key) < 0)
                child++;

            if (heap[i].Key.CompareTo(heap[child].Key) <= 0)
                return;

            Swap(i, child);
            i = child;
        }
    }

    private readonly void Swap(int a, int b) => (heap[a], heap[b]) = (heap[b], heap[a]);

    private void IncreaseCapacity()
    {
        var larger = new NativeArray<Element>(Math.Max(heap.Length * 2, n + 1));
        heap.AsSpan().CopyTo(larger.AsSpan());
        heap = larger;
    }

    public struct Element(K key, V value)
    {
        public V Value = value;
        public K Key = key;

        public override readonly string ToString() => $"{Value}: {Key}";
    }
}
