namespace Kelmora.Mathematics;

/// <summary>Storage for a priority queue: a heap, and the place of each value in it.</summary>
public struct NativePriorityQueue<K, V>(int cap) : IDisposable where V : notnull
{
    public int n;
    public NativeArray<Element> heap = new(cap);

    /// <summary>From a value to its place in <see cref="heap"/>.</summary>
    public NativeHashMap<V, short> hash = new(cap);

    public void Dispose()
    {
        heap.SafeDispose();
        hash.SafeDispose();
    }

    public struct Element(K key, V value)
    {
        public V Value = value;
        public K Key = key;

        public override readonly string ToString() => $"{Value}: {Key}";
    }
}
