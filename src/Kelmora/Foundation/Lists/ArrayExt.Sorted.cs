namespace Kelmora.Foundation;

/// <summary>Keeps lists sorted. Equal elements stay in the order in which they were inserted.</summary>
public static partial class ArrayExt
{
    /// <summary>
    /// The index at which to insert <paramref name="item"/>: behind all elements that are smaller or equal.
    /// </summary>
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

    /// <summary>
    /// Removes the last element that equals the item, and returns its former index, or -1. By default objects
    /// are compared by identity.
    /// </summary>
    public static int SortedRemove<T>(
        this IList<T> list, T item, IEqualityComparer<T>? equatable = null, IComparer<T>? comparer = null)
    {
        equatable ??= DefaultEquality<T>.Comparer;
        // The search goes on down to the start, because an element's sort order may have changed since it was inserted.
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
