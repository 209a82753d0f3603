namespace Kelmora.Engine;

/// <summary>
/// The position of one entry in a <see cref="NativeMultiHashMap{K,V}"/>. The default value stands for no entry.
/// </summary>
public readonly record struct NativeMultiHashMapIterator
{
    // Both are indices that start at 1; 0 means "none". The next one is kept so that a loop can go on after removing
    // its entry.
    internal readonly int Entry;
    internal readonly int Next;

    internal NativeMultiHashMapIterator(int entry, int next)
    {
        Entry = entry;
        Next = next;
    }
}
