namespace Kelmora.Foundation;

/// <summary>Lists kept in order. Among equals, who came first stays first.</summary>
public static partial class ArrayExt
{
    /// <summary>The place behind every element that does not order after <paramref name="item"/>.</summary>
    public static int GetSortedInsertionIndex<T>(this IList<T> list, T item, IComparer<T>? comparer = null)
    {
        comparer ??= Comparer<T>.Default;
        var lo = 0;
        var hi = list.Count;
        while (lo < hi)
        {
            var mid = (lo + hi) / 2;
            if (comparer.Compare(item, list[mid]) < 0)
                hi = mid;
            else
                lo = mid + 1;
        }

        return lo;
    }

    public static int SortedInsert<T>(this IList<T> list, T item, IComparer<T>? comparer = null)
    {
        var index = list.GetSortedInsertionIndex(item, comparer);
        list.Insert(index, item);
        return index;
    }

    /// <summary>Removes the latest equal entry and returns where it was, or -1. Objects are equal by identity.</summary>
    public static int SortedRemove<T>(
        this IList<T> list, T item, IEqualityComparer<T>? equatable = null, IComparer<T>? comparer = null)
    {
        equatable ??= DefaultEquality<T>.Comparer;
        // Searched down to the start: an entry's order may have changed since it was inserted.
        for (var i = list.GetSortedInsertionIndex(item, comparer) - 1; i >= 0; i--)
        {
            if (!equatable.Equals(list[i], item))
                continue;
            list.RemoveAt(i);
            return i;
        }

        return -1;
    }

    public static int SortedAddRemove<T>(
        this IList<T> list, T item, bool enable,
        IEqualityComparer<T>? equatable = null, IComparer<T>? comparer = null) =>
        enable ? list.SortedInsert(item, comparer) : list.SortedRemove(item, equatable, comparer);

    private static class DefaultEquality<T>
    {
        public static readonly IEqualityComparer<T> Comparer = typeof(T).IsValueType
            ? EqualityComparer<T>.Default
            : ObjectReferenceEqualityComparer<T>.Default;
    }
}
