using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Kelmora.Engine;

/// <summary>
/// An array of fixed length that jobs, meshes and systems pass on by value: copies and slices share the same storage.
/// The default value counts as not created.
/// </summary>
public struct NativeArray<T> : IDisposable
{
    private T[]? _items;
    private int _start;

    /// <summary>Creates an array of <paramref name="length"/> zeros.</summary>
    public NativeArray(int length) : this(new T[length], 0, length) { }

    public NativeArray(ReadOnlySpan<T> values) : this(values.ToArray(), 0, values.Length) { }

    internal NativeArray(T[] items, int start, int length)
    {
        // Throws when the range lies outside the array; the indexer relies on this check.
        _ = items.AsSpan(start, length);
        _items = items;
        _start = start;
        Length = length;
    }

    public int Length { get; private set; }

    public readonly bool IsCreated => _items is not null;

    public readonly ref T this[int index]
    {
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        get
        {
            if ((uint)index >= (uint)Length)
                ThrowOutOfRange(index, Length);

            return ref Unsafe.Add(ref MemoryMarshal.GetArrayDataReference(_items!), _start + index);
        }
    }

    public readonly Span<T> AsSpan() => new(_items, _start, Length);

    public readonly Span<T> AsSpan(int start, int length) => AsSpan().Slice(start, length);

    /// <summary>A part of this array that shares its storage.</summary>
    public readonly NativeArray<T> Slice(int start, int length)
    {
        _ = AsSpan(start, length);
        return _items is null ? default : new NativeArray<T>(_items, _start + start, length);
    }

    public readonly Span<T>.Enumerator GetEnumerator() => AsSpan().GetEnumerator();

    /// <summary>
    /// Releases this array's reference to the storage. Copies that are held elsewhere can still be used.
    /// </summary>
    public void Dispose() => this = default;

    private static void ThrowOutOfRange(int index, int length) =>
        throw new IndexOutOfRangeException($"Index {index} lies outside an array of {length}.");
}
