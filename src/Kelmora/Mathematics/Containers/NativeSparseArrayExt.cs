namespace Kelmora.Mathematics;

/// <summary>Creates and frees sparse arrays that live in fields.</summary>
public static class NativeSparseArrayExt
{
    public static void Allocate<T>(this ref NativeSparseArray<T> arr, int cap) => arr = new NativeSparseArray<T>(cap);

    public static void SafeDispose<T>(this ref NativeSparseArray<T> arr) => arr.Dispose();
}
