/*
 * Checks the native containers through their public calls: what copies of a handle share, how
 * order survives changes, and which misuse throws. The containers are small handles to storage
 * held elsewhere, so several tests change one copy and read another. ValuesOf collects the values
 * of one key for the map test.
 */
namespace Kelmora.Engine.Tests.Containers;

public class NativeContainerTests
{
    [Fact]
    public void Copies_and_slices_of_an_array_share_its_storage()
    {
        var array = new NativeArray<int>(4);
        var copy = array;
        // Index 1 of a slice that starts at 1 is element 2 of the array.
        copy.Slice(1, 2)[1] = 7;

        Assert.Equal(new[] { 0, 0, 7, 0 }, array.AsSpan().ToArray());
        // The array has an element there, but the slice's own length of 2 is the limit.
        Assert.Throws<IndexOutOfRangeException>(() => array.Slice(1, 2)[2]);
        Assert.Throws<ArgumentOutOfRangeException>(() => array.Slice(3, 2));
    }

    [Fact]
    public void A_handle_reads_as_created_only_between_creation_and_disposal()
    {
        NativeList<int> list = default;
        list.Dispose();
        Assert.False(list.IsCreated);
        Assert.Throws<InvalidOperationException>(() => list.Add(1));

        list = new NativeList<int>(0);
        var copy = list;
        // The copy was taken before the list grew from a capacity of 0, yet it must see the new
        // length.
        list.Add(1);
        Assert.Equal(1, copy.Length);

        list.Dispose();
        // Disposing twice is allowed, and the copy must notice it too.
        list.Dispose();
        Assert.False(copy.IsCreated);
        Assert.Equal(0, copy.Length);
    }

    [Fact]
    public void A_list_keeps_its_order_through_inserting_and_removing()
    {
        var list = new NativeList<int>(1);
        list.AddRange([1, 2, 3, 4, 5]);
        // The steps give 1 9 2 3 4 5, then 1 9 4 5, then 9 4 5.
        list.Insert(1, 9);
        list.RemoveRange(2, 2);
        list.RemoveAt(0);
        Assert.Equal(new[] { 9, 4, 5 }, list.AsArray().AsSpan().ToArray());

        // The last element fills the gap, so the order changes: 9 4 5 becomes 5 4.
        list.RemoveAtSwapBack(0);
        Assert.Equal(new[] { 5, 4 }, list.AsSpan().ToArray());
        Assert.Throws<ArgumentOutOfRangeException>(() => list.Insert(3, 0));
    }

    [Fact]
    public void A_multi_map_keeps_the_values_of_a_key_in_order_while_some_are_removed()
    {
        var map = new NativeMultiHashMap<int, int>(1);
        for (var value = 1; value <= 5; value++)
        {
            map.Add(1, value);
            map.Add(2, -value);
        }

        // Entries are removed under the iterator, which must still lead to the next value of the
        // key. Only 3 stays.
        for (var found = map.TryGetFirst(1, out var value, out var iterator); found; found = map.TryGetNext(out value, ref iterator))
        {
            if (value != 3)
                map.RemoveAt(iterator);
        }

        map.Add(1, 6);
        Assert.Equal([3, 6], ValuesOf(map, 1));
        Assert.Equal([-1, -2, -3, -4, -5], ValuesOf(map, 2));
        Assert.Equal(7, map.Count);

        Assert.Equal(5, map.RemoveKey(2));
        Assert.False(map.TryGetFirst(2, out _, out var none));
        Assert.Equal(default, none);
        var pairs = new List<KeyValuePair<int, int>>();
        foreach (var pair in map)
            pairs.Add(pair);
        // Sorted first, so the test does not depend on the order in which the map lists its pairs.
        Assert.Equal([new(1, 6), new(1, 3)], pairs.OrderByDescending(pair => pair.Value));
    }

    [Theory]
    [InlineData("")]
    [InlineData("Grass")]
    [InlineData("ääääääääääääääx")]
    public void A_fixed_text_returns_what_fits(string text)
    {
        Assert.Equal(text, new FixedText32(text).ToString());
        Assert.Equal(new FixedText32(text), text);
        // Padding gives at least 30 characters, too many for a text that takes 32 bytes in all.
        // The letter ä needs two bytes in UTF-8, so the last sample comes closer to the limit than
        // its length suggests.
        Assert.Throws<ArgumentException>(() => new FixedText32(text.PadRight(30)));
        Assert.Equal(32, System.Runtime.CompilerServices.Unsafe.SizeOf<FixedText32>());
    }

    private static List<int> ValuesOf(NativeMultiHashMap<int, int> map, int key)
    {
        var values = new List<int>();
        foreach (var value in map.GetValues(key))
            values.Add(value);

        return values;
    }
}
