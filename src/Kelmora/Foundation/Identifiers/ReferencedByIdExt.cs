namespace Kelmora.Foundation;

/// <summary>
/// References that survive changes of the list they point into: an id, and a hint of the index that makes
/// finding it again free while the list stays as it is.
/// </summary>
public static class ReferencedByIdExt
{
    public static int EncodeId(short id, short hint) => (ushort)id | (hint << 16);

    public static short GetId<T>(in T me) where T : IReferencedById => (short)me.IdData;
    public static short GetHint<T>(in T me) where T : IReferencedById => (short)(me.IdData >> 16);

    public static void SetHint<T>(ref T me, short hint) where T : IReferencedById =>
        me.IdData = EncodeId(GetId(me), hint);

    public static bool HintIsValid<S, T>(this IReferencedByIdCollection<S, T> container, in T me)
        where S : IReferencableById
        where T : IReferencedById
    {
        var items = container.GetItems();
        var hint = GetHint(me);
        return hint >= 0 && hint < items.Count && items[hint].Id == GetId(me);
    }

    /// <summary>Where the element is now, or -1; the reference remembers the answer.</summary>
    public static short RequireIndex<S, T>(this IReferencedByIdCollection<S, T> container, ref T me)
        where S : IReferencableById
        where T : IReferencedById
    {
        if (container.HintIsValid(me))
            return GetHint(me);

        var items = container.GetItems();
        var id = GetId(me);
        short found = -1;
        for (var i = 0; i < items.Count; i++)
            if (items[i].Id == id)
                found = (short)i;
        SetHint(ref me, found);
        return found;
    }

    public static S? Require<S, T>(this IReferencedByIdCollection<S, T> container, ref T me)
        where S : IReferencableById
        where T : IReferencedById
    {
        var index = container.RequireIndex(ref me);
        return index < 0 ? default : container.GetItems()[index];
    }

    /// <summary>Puts a changed element back; only right after <see cref="Require{S,T}"/> found it.</summary>
    public static S Set<S, T>(this IReferencedByIdCollection<S, T> container, ref T me, S value)
        where S : IReferencableById
        where T : IReferencedById =>
        container.GetItems()[GetHint(me)] = value;
}
