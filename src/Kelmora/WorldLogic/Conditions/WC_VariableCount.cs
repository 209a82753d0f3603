/*
 * Compares the number of components that match the filter with a minimum. While it is bound to a
 * store, Walk keeps a running count from the reported changes; otherwise each check searches the
 * store anew.
 */
namespace Kelmora.WorldLogic;

/// <summary>True while at least this many things match a filter.</summary>
public sealed class WC_VariableCount : WorldCondition
{
    public VariablesFilter? Filter;
    public int Count = 1;

    private VariablesSystem? _store;
    private int _count;

    /// <summary>
    /// A null store means that nothing updates the running count, so it can't be used then.
    /// </summary>
    public override Result GetResult(World world) => (_store is null ? CountNow(world) : _count) >= Count;

    protected override void BindListener(bool enable)
    {
        if (Filter is null)
            return;
        if (enable)
            _store = World?.VariablesSystem;
        // Unregistering needs the store that was registered with, so the field is cleared only
        // afterwards.
        _store?.RegisterFilter(Filter, Walk, enable, prewarm: true);
        if (!enable)
            _store = null;
    }

    private void Walk(VariablesSystem.FilterChanges changes)
    {
        foreach (var change in changes)
            _count += change.IsAdded ? 1 : -1;
        NotifyValueChanged();
    }

    private int CountNow(World world)
    {
        if (Filter is null || world.VariablesSystem is not { } store)
            return 0;
        var found = new HashSet<int>();
        store.FindComponentIds(Filter, found);
        return found.Count;
    }
}
