/*
 * Clones an array in bulk, then passes each element of the clone by reference to Separate, but
 * only if Sharing counts the element type as owned.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Kelmora.Engine;

/// <summary>Copies arrays of any rank.</summary>
internal sealed class ArrayCopier<T> : DataCopier
{
    private static readonly bool IsOwned = Sharing.IsOwned(typeof(T));

    protected override bool MayMeetAgain => IsOwned;

    protected override object Make(object source, CopyScope scope)
    {
        var copy = source is T[] row ? row.AsSpan().ToArray() : (Array)((Array)source).Clone();
        if (!IsOwned)
            return copy;
        // Made known before the loop, since elements may lead back to this array.
        scope.Know(source, copy);
        // Treats every rank as one flat run: a 2 by 3 array is walked as offsets 0 to 5.
        ref var first = ref Unsafe.As<byte, T>(ref MemoryMarshal.GetArrayDataReference(copy));
        for (var i = 0; i < copy.Length; i++)
            Separate<T>.Apply(ref Unsafe.Add(ref first, i), scope);
        return copy;
    }
}
