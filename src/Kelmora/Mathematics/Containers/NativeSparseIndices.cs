namespace Kelmora.Mathematics;

/// <summary>
/// Keeps the free indices of an array as sorted, merged runs, and hands them out again. The owner keeps the array's
/// length.
/// </summary>
public struct NativeSparseIndices(int capacity) : IDisposable
{
    public NativeList<IndexRange> Ranges = new(capacity);

    /// <summary>Takes indices from the end of the last free run that is long enough; (-1, -1) when there is none.</summary>
    public readonly IndexRange Allocate(int pointCount)
    {
        for (var i = Ranges.Length - 1; i >= 0; i--)
        {
            var free = Ranges[i];
            if (free.length < pointCount)
                continue;

            free = free with { length = free.length - pointCount };
            if (free.length <= 0)
                Ranges.RemoveAt(i);
            else
                Ranges[i] = free;

            return new IndexRange(free.end, pointCount);
        }

        return new IndexRange(-1, -1);
    }

    /// <summary>Frees a run of indices, which must be in use.</summary>
    public readonly void Return(int start, int count)
    {
        var end = start + count;
        var i = Ranges.Length - 1;
        for (; i >= 0; i--)
        {
            var free = Ranges[i];
            if (free.end == start)
            {
                Ranges[i] = free with { length = free.length + count };
                AttemptMerge(i);
                return;
            }

            if (free.start == end)
            {
                Ranges[i] = new IndexRange(start, free.length + count);
                AttemptMerge(i - 1);
                return;
            }

            if (free.start < end)
                break;
        }

        Ranges.Insert(i + 1, new IndexRange(start, count));
    }

    public void Dispose() => Ranges.Dispose();

    /// <summary>Joins a run with the one after it when they touch.</summary>
    private readonly bool AttemptMerge(int index)
    {
        if (index < 0 || index >= Ranges.Length - 1 || Ranges[index].end != Ranges[index + 1].start)
            return false;

        Ranges[index] = Ranges[index] with { length = Ranges[index].length + Ranges[index + 1].length };
        Ranges.RemoveAt(index + 1);
        return true;
    }
}
