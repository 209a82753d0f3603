namespace Kelmora.Mathematics;

/// <summary>The storage of a queue that knows where each of its values lies.</summary>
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
