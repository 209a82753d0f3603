using System.Collections;

namespace Kelmora.Foundation;

/// <summary>
/// Extensions for lists: adding or removing by a flag, searching by identity, and using a list as a stack.
/// </summary>
public static partial class ArrayExt
{
    public static void AddRemove<T>(this HashSet<T> arr, T value, bool enable)
    {
        if (enable)
            arr.Add(value);
        else
            arr.Remove(value);
    }

    /// <summary>Adds the value, even if the list contains it, or removes its last occurrence.</summary>
    public static void AddRemove<T>(this List<T> arr, T value, bool enable)
    {
        if (enable)
            arr.Add(value);
        else
            arr.RemoveLast(value);
    }

    public static void AddRemoveDuplicates<T>(this List<T> arr, T value, bool enable) => arr.AddRemove(value, enable);

    public static void RemoveLast<T>(this List<T> arr, T value)
    {
        var index = arr.LastIndexOf(value);
        if (index >= 0)
            arr.RemoveAt(index);
    }

    /// <summary>The index of the last equal text, or -1.</summary>
    public static int IndexOf(this string?[] arr, string? value)
    {
        for (var i = arr.Length - 1; i >= 0; i--)
            if (arr[i] == value)
                return i;
        return -1;
    }

    /// <summary>The index of the last element that is this very object, or -1.</summary>
    public static int IndexOf<T>(this IList<T> arr, T? value) where T : class
    {
        for (var i = arr.Count - 1; i >= 0; i--)
            if (ReferenceEquals(arr[i], value))
                return i;
        return -1;
    }

    /// <summary>Like <see cref="IndexOf{T}(IList{T}, T)"/>, for read-only lists.</summary>
    public static int IndexOfRO<T>(this IReadOnlyList<T> arr, T? value) where T : class
    {
        for (var i = arr.Count - 1; i >= 0; i--)
            if (ReferenceEquals(arr[i], value))
                return i;
        return -1;
    }

    /// <summary>
    /// The index of the first element from <paramref name="start"/> on that is a <typeparamref name="T"/>, or -1.
    /// </summary>
    public static int FindWhere<T>(this IList arr, int start = 0)
    {
        for (var i = start; i < arr.Count; i++)
            if (arr[i] is T)
                return i;
        return -1;
    }

    public static T? Last<T>(this IList<T> arr) => arr.Count > 0 ? arr[^1] : default;

    public static T? LastRO<T>(this IReadOnlyList<T> arr) => arr.Count > 0 ? arr[^1] : default;

    public static T Pop<T>(this IList<T> list) => list.PopAt(list.Count - 1);

    public static T PopAt<T>(this IList<T> list, int index)
    {
        var item = list[index];
        list.RemoveAt(index);
        return item;
    }
}
