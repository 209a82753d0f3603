namespace Kelmora.Foundation;

/// <summary>
/// References to elements of a list that stay valid when the list changes. Each holds the id of its element, and the
/// index at which it was last found, which is tried first.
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

    /// <summary>Returns the index of the element, or -1. The reference remembers it for the next time.</summary>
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

    /// <summary>Replaces the element. Call this only directly after <see cref="Require{S,T}"/> has found it.</summary>
    public static S Set<S, T>(this IReferencedByIdCollection<S, T> container, ref T me, S value)
        where S : IReferencableById
        where T : IReferencedById =>
        container.GetItems()[GetHint(me)] = value;
}
