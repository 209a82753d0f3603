using Kelmora.Mathematics;

namespace Kelmora.Tests.Mathematics;

public class SparseArrayTests
{
    [Fact]
    public void Free_runs_are_used_from_the_highest_and_from_their_end()
    {
        var array = new NativeSparseArray<int>(4);
        array.Allocate(10);
        array.Return(2, 3, true);
        array.Return(7, 1, true);

        Assert.Equal(7, array.Allocate());
        Assert.Equal(4, array.Allocate());
        Assert.Equal(new IndexRange(2, 2), array.Allocate(2));
        Assert.Equal(10, array.Allocate());
        Assert.Equal(new IndexRange(11, 3), array.Allocate(3));
    }

    [Theory]
    [InlineData(new[] { 0, 2, 5, 2 }, new[] { 2, 3 }, new[] { 0, 7 })]
    [InlineData(new[] { 5, 2 }, new[] { 3, 2 }, new[] { 3, 4 })]
    [InlineData(new[] { 0, 2 }, new[] { 2, 1 }, new[] { 0, 3 })]
    [InlineData(new[] { 0, 1, 8, 1 }, new[] { 4, 2 }, new[] { 0, 1, 4, 2, 8, 1 })]
    [InlineData(new[] { 5, 2 }, new[] { 0, 2 }, new[] { 0, 2, 5, 2 })]
    public void Returned_runs_join_their_neighbours(int[] free, int[] returned, int[] expected)
    {
        var indices = new NativeSparseIndices(2);
        foreach (var run in free.Concat(returned).Chunk(2))
            indices.Return(run[0], run[1]);

        Assert.Equal(expected.Chunk(2).Select(run => new IndexRange(run[0], run[1])), indices.Ranges.AsSpan().ToArray());
    }

    [Fact]
    public void Random_use_never_returns_a_slot_twice_and_visits_exactly_those_in_use()
    {
        var random = new Random(7);
        var array = new NativeSparseArray<int>(4);
        var held = new List<IndexRange>();
        var used = new SortedSet<int>();
        for (var step = 0; step < 5000; step++)
        {
            if (held.Count == 0 || random.Next(100) < (step / 500 % 2 == 0 ? 60 : 40))
            {
                var range = array.Allocate(random.Next(1, 6));
                held.Add(range);
                for (var i = range.start; i < range.end; i++)
                {
                    Assert.True(used.Add(i));
                    array[i] = i;
                }
            }
            else
            {
                var index = random.Next(held.Count);
                var range = held[index];
                held.RemoveAt(index);
                used.ExceptWith(Enumerable.Range(range.start, range.length));
                array.Return(ref range);
                Assert.Equal(default, range);
            }

            if (step % 50 == 0)
                Assert.Equal(used, array);
        }
    }
}
