using System.Runtime.InteropServices;

namespace Kelmora.Engine;

internal sealed class ListCopier<T> : DataCopier
{
    private static readonly bool IsOwned = Sharing.IsOwned(typeof(T));

    protected override bool MayMeetAgain => IsOwned;

    protected override object Make(object source, CopyScope scope)
    {
        var copy = new List<T>((List<T>)source);
        if (!IsOwned)
            return copy;
        scope.Know(source, copy);
        foreach (ref var item in CollectionsMarshal.AsSpan(copy))
            Separate<T>.Apply(ref item, scope);
        return copy;
    }
}

/// <summary>
/// Copies a set by adding the copied items anew, because their hash codes differ from those of the originals.
/// </summary>
internal sealed class SetCopier<T> : DataCopier
{
    protected override object Make(object source, CopyScope scope)
    {
        var items = (HashSet<T>)source;
        var copy = scope.Know(source, new HashSet<T>(items.Count, items.Comparer));
        foreach (var item in items)
        {
            var own = item;
            Separate<T>.Apply(ref own, scope);
            copy.Add(own);
        }
        return copy;
    }
}

/// <summary>
/// Copies a dictionary by adding the copied entries anew, because the hash codes of the keys differ from those of the
/// originals.
/// </summary>
internal sealed class MapCopier<TKey, TValue> : DataCopier where TKey : notnull
{
    protected override object Make(object source, CopyScope scope)
    {
        var items = (Dictionary<TKey, TValue>)source;
        var copy = scope.Know(source, new Dictionary<TKey, TValue>(items.Count, items.Comparer));
        foreach (var item in items)
        {
            var (key, value) = item;
            Separate<TKey>.Apply(ref key, scope);
            Separate<TValue>.Apply(ref value, scope);
            copy.Add(key, value);
        }
        return copy;
    }
}
