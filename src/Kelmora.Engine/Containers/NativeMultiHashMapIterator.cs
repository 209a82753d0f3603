namespace Kelmora.Engine;

/// <summary>The place of one entry in a <see cref="NativeMultiHashMap{K,V}"/>. The default value is no place.</summary>
public readonly record struct NativeMultiHashMapIterator
{
    // Both count from 1, so that 0 is "none". The next place is remembered so that a walk survives removing its entry.
    internal readonly int Entry;
    internal readonly int Next;

    internal NativeMultiHashMapIterator(int entry, int next) => (Entry, Next) = (entry, next);
}
