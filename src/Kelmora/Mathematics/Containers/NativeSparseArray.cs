using System.Collections;

namespace Kelmora.Mathematics;

/// <summary>
/// Records that are addressed by slot, alone or in runs. Freed slots are handed out again, and still hold what was last
/// stored in them. Copies of this struct share the storage.
/// </summary>
public struct NativeSparseArray<T>(int capacity) : IEnumerable<T>, IDisposable
{
    /// <summary>The storage; slots beyond its length are free.</summary>
    public NativeList<T> Items = new(capacity);

    /// <summary>The free slots below the length of <see cref="Items"/>.</summary>
    public NativeSparseIndices Unused = new(16);

    public readonly bool IsCreated => Items.IsCreated;

    public readonly ref T this[int index] => ref Items[index];

    public readonly int Allocate() => Allocate(1).start;

    public readonly IndexRange Allocate(int itemCount)
    {
        var reused = Unused.Allocate(itemCount);
        if (reused.start >= 0)
            return reused;

        var start = Items.Length;
        Items.Resize(start + itemCount);
        return new IndexRange(start, itemCount);
    }

    /// <summary>Frees a run of slots, and empties the caller's range.</summary>
    public readonly void Return(ref IndexRange range)
    {
        Return(range.start, range.length, true);
        range = default;
    }

    /// <param name="enableResize">Whether the storage becomes shorter when the run lies at its end.</param>
    public readonly void Return(int start, int count, bool enableResize)
    {
        if (enableResize && start + count == Items.Length)
            Items.Resize(start);
        else
            Unused.Return(start, count);
    }

    /// <summary>A view of a run, valid until the storage grows.</summary>
    public readonly NativeArray<T> Slice(IndexRange range) => Items.Slice(range.start, range.length);

    /// <summary>The slots in use, in ascending order.</summary>
    public readonly Enumerator GetEnumerator() => new(this);

    readonly IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();

    readonly IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public void Dispose()
    {
        Items.Dispose();
        Unused.Dispose();
    }

    public struct Enumerator(NativeSparseArray<T> array) : IEnumerator<T>
    {
        public readonly NativeSparseArray<T> Array = array;
        private int _nextFree;

        /// <summary>The present slot.</summary>
        public int Index { get; private set; } = -1;

        public readonly T Current => Array.Items[Index];

        readonly object? IEnumerator.Current => Current;

        public bool MoveNext()
        {
            Index++;

            // Neighbouring free runs are merged, so there is at most one to skip.
            var free = Array.Unused.Ranges.AsSpan();
            if (_nextFree < free.Length && Index >= free[_nextFree].start)
                Index += free[_nextFree++].length;

            return Index < Array.Items.Length;
        }

        public readonly void Reset() => throw new NotImplementedException();

        public readonly void Dispose() { }
    }
}
