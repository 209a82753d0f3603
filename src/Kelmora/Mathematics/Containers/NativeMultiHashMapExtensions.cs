namespace Kelmora.Mathematics;

/// <summary>Finds and removes one pair of a map that holds several values per key.</summary>
public static class NativeMultiHashMapExtensions
{
    /// <summary>Finds the first value under the key that equals the given one.</summary>
    public static bool SelectIterator<K, T>(
        this NativeMultiHashMap<K, T> map, K Key, T Value, out NativeMultiHashMapIterator Iterator)
        where K : notnull
    {
        for (var found = map.TryGetFirst(Key, out var value, out Iterator); found; found = map.TryGetNext(out value, ref Iterator))
        {
            if (EqualityComparer<T>.Default.Equals(value, Value))
                return true;
        }

        return false;
    }

    /// <summary>Removes one pair; if it is stored several times, the others stay.</summary>
    public static bool Remove<K, T>(this NativeMultiHashMap<K, T> map, K Key, T Value) where K : notnull
    {
        if (!map.SelectIterator(Key, Value, out var iterator))
            return false;

        map.RemoveAt(iterator);
        return true;
    }
}
