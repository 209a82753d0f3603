/*
 * Pins down the native containers and the batch scheduling: when storage is allocated or kept, how
 * duplicates are treated, and in which order a queue gives out its items. The containers are
 * structs over their own storage, so some tests start from default to show what an unallocated one
 * does.
 */
using Kelmora.Mathematics;

namespace Kelmora.Tests.Mathematics;

public class ContainerTests
{
    [Fact]
    public void An_array_field_is_allocated_anew_only_when_its_length_changes()
    {
        NativeArray<int> field = default;
        Assert.True(field.RequireAllocate(3));
        field[1] = 5;
        Assert.False(field.RequireAllocate(3));
        Assert.Equal(5, field[1]);
        // A new length means new storage: the 5 written above is gone and all four elements are
        // zero.
        Assert.True(field.RequireAllocate(4));
        Assert.Equal(new int[4], field.AsSpan().ToArray());

        field.SafeDispose();
        // The second call meets an array that is already released and has to pass without an
        // error.
        field.SafeDispose();
        Assert.False(field.IsCreated);
    }

    [Fact]
    public void Of_equal_pairs_only_one_is_removed_at_a_time()
    {
        NativeMultiHashMap<int, int> map = default;
        map.Allocate(2);
        map.Add(5, 1);
        map.Add(5, 2);
        map.Add(5, 2);

        // The key exists but not with this value, so nothing is removed. Of the three pairs, each
        // successful call below takes one: the two equal (5, 2) pairs need two calls, and a third
        // finds none.
        Assert.False(map.Remove(5, 3));
        Assert.True(map.Remove(5, 2));
        Assert.Equal(2, map.Count);
        Assert.True(map.Remove(5, 2));
        Assert.False(map.Remove(5, 2));
        Assert.True(map.SelectIterator(5, 1, out _));
        Assert.False(map.SelectIterator(6, 1, out var none));
        Assert.Equal(default, none);
    }

    [Fact]
    public void A_queue_hands_out_the_smallest_keys_first_and_keeps_its_storage()
    {
        var queue = new NativePriorityQueueNoHeap<ushort, int>(32);
        for (var i = 0; i < 31; i++)
            queue.Insert(i, 1);
        // With 31 items the storage is still 32 long. The 32nd item already doubles it to 64, so
        // one place stays spare.
        Assert.Equal(32, queue.heap.Length);
        queue.Insert(31, 1);
        Assert.Equal(64, queue.heap.Length);

        queue.Clear();
        Assert.True(queue.IsEmpty);
        Assert.Equal(64, queue.heap.Length);

        var random = new Random(3);
        // 500 keys out of 100 possible values are bound to repeat, so ties are covered. Each value
        // equals its key, which lets the popped values be compared with the sorted keys.
        int[] keys = [.. Enumerable.Range(0, 500).Select(_ => random.Next(100))];
        foreach (var key in keys)
            queue.Insert(key, (ushort)key);

        Assert.Equal(keys.Order(), keys.Select(_ => queue.Pop()));
        Assert.True(queue.IsEmpty);
    }

    /// <summary>
    /// The size aimed at is the length divided by 64, but not less than the minimum: 10,000 / 64
    /// gives 156, 100 / 64 gives 1 and is raised to 2. For length 0 no batch raises the result
    /// above 0.
    /// </summary>
    [Theory]
    [InlineData(10_000, 1, 156)]
    [InlineData(100, 2, 2)]
    [InlineData(0, 1, 0)]
    public void Long_work_is_cut_into_about_64_batches(int length, int minimum, int expected)
    {
        var largest = new NativeArray<int>(1);
        new LargestBatch { Result = largest }.ScheduleBatchBetter(length, minimum).Complete();
        Assert.Equal(expected, largest[0]);
    }

    private struct LargestBatch : IJobBatch
    {
        public NativeArray<int> Result;

        public readonly void Execute(int start, int count)
        {
            // Batches may run on several threads at once, and reading the maximum and writing it
            // back must not be interleaved.
            lock (typeof(LargestBatch))
                Result[0] = Math.Max(Result[0], count);
        }
    }
}
