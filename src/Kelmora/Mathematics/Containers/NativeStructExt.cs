namespace Kelmora.Mathematics;

/// <summary>
/// Creates and frees containers that live in fields. Freeing does nothing for a field that is not created, so a clean-up
/// may run whether or not the set-up did.
/// </summary>
public static class NativeStructExt
{
    public static void Allocate<T>(this ref NativeArray<T> arr, int size) => arr = new NativeArray<T>(size);
    public static void Allocate<T>(this ref NativeList<T> arr, int size) => arr = new NativeList<T>(size);
    public static void Allocate<T>(this ref NativeHashSet<T> arr, int size) => arr = new NativeHashSet<T>(size);
    public static void Allocate<K, V>(this ref NativeHashMap<K, V> arr, int size) where K : notnull => arr = new NativeHashMap<K, V>(size);
    public static void Allocate<K, V>(this ref NativeMultiHashMap<K, V> arr, int size) where K : notnull => arr = new NativeMultiHashMap<K, V>(size);

    /// <summary>Keeps an array that has the right length, with its content; otherwise makes a new, zeroed one.</summary>
    /// <returns>Whether the array is new.</returns>
    public static bool RequireAllocate<T>(this ref NativeArray<T> arr, int count)
    {
        if (arr.IsCreated && arr.Length == count)
            return false;

        arr.SafeDispose();
        arr.Allocate(count);
        return true;
    }

    public static void SafeDispose<T>(this ref NativeArray<T> arr) => arr.Dispose();
    public static void SafeDispose<T>(this ref NativeList<T> arr) => arr.Dispose();
    public static void SafeDispose<T>(this ref NativeHashSet<T> arr) => arr.Dispose();
    public static void SafeDispose<K, V>(this ref NativeHashMap<K, V> arr) where K : notnull => arr.Dispose();
    public static void SafeDispose<K, V>(this ref NativeMultiHashMap<K, V> arr) where K : notnull => arr.Dispose();
}
