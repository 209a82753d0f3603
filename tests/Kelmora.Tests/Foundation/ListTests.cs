/*
 * Checks the list helpers: sorted insertion and removal, adding or removing by a flag, and the
 * StaticList scratch lists. The sorted methods return the index they acted on, or −1 when nothing
 * was removed.
 */
using Kelmora.Foundation;

namespace Kelmora.Tests.Foundation;

public sealed class ListTests
{
    [Fact]
    public void Equal_items_stay_in_the_order_in_which_they_came()
    {
        List<(int Key, string Name)> list = [];
        var byKey = Comparer<(int Key, string Name)>.Create((a, b) => a.Key.CompareTo(b.Key));
        foreach (var item in new[] { (5, "a"), (1, "b"), (5, "c"), (9, "d"), (5, "e") })
            list.SortedInsert(item, byKey);
        Assert.Equal([(1, "b"), (5, "a"), (5, "c"), (5, "e"), (9, "d")], list);

        // The comparer only finds the run of equal keys; within it the item itself must match. The
        // second call therefore gives −1, although two items with key 5 are left.
        Assert.Equal(2, list.SortedRemove((5, "c"), comparer: byKey));
        Assert.Equal(-1, list.SortedRemove((5, "c"), comparer: byKey));
        Assert.Equal(0, list.SortedAddRemove((0, "f"), true, comparer: byKey));
        Assert.Equal(5, list.Count);
    }

    [Fact]
    public void Objects_are_removed_by_identity()
    {
        // Built at run time, these are two objects with equal text; literals would be one shared
        // object and prove nothing.
        var (one, twin) = (new string('x', 3), new string('x', 3));
        List<string> list = [one];
        Assert.Equal(-1, list.SortedRemove(twin));
        Assert.Equal(0, list.SortedRemove(one));
    }

    [Fact]
    public void Registering_by_a_flag_keeps_duplicates_in_lists_only()
    {
        // The list grows to 1, 2, 1, 3, 1, and each removal takes the last 1. Removing the absent
        // 8 changes nothing.
        List<int> list = [1, 2, 1, 3];
        list.AddRemove(1, true);
        list.AddRemove(1, false);
        list.AddRemove(1, false);
        list.AddRemove(8, false);
        Assert.Equal([1, 2, 3], list);

        HashSet<int> set = [];
        set.AddRemove(1, true);
        set.AddRemove(1, true);
        // A set does not count registrations, so one removal undoes both.
        set.AddRemove(1, false);
        Assert.Empty(set);
    }

    [Fact]
    public void A_scratch_list_is_empty_again_for_the_next_borrower()
    {
        using (var list = new StaticList<int>([1, 2, 3]))
        {
            list.Add(4);
            Assert.Equal([1, 2, 3, 4], list.ToArray());
            // A list of another element type can be borrowed meanwhile and sees none of the four
            // numbers.
            using var other = default(StaticList<uint>);
            Assert.Empty(other);
        }

        // Disposal at the end of the block must have emptied the list, or 1 to 4 would show up
        // here.
        Assert.Empty(default(StaticList<int>));
    }
}
