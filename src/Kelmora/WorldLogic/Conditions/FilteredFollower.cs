using Kelmora.Foundation;

namespace Kelmora.WorldLogic;

/// <summary>Follows all things of one kind that a filter means, as they come and go.</summary>
/// <param name="follow">Begins or ends to follow one of them.</param>
/// <param name="changed">Called after some came or went.</param>
internal sealed class FilteredFollower<T>(Action<T, bool> follow, Action changed) where T : Component
{
    private VariablesSystem? _store;
    private VariablesSystem.Filter? _filter;

    public List<T> Items { get; } = [];

    public void Bind(VariablesSystem? store, VariablesSystem.Filter? filter, bool enable)
    {
        if (enable)
            (_store, _filter) = (store, filter);
        if (_store is { } bound && _filter is { } wanted)
            bound.RegisterFilter(wanted, Walk, enable, prewarm: true);
        if (!enable)
            (_store, _filter) = (null, null);
    }

    private void Walk(VariablesSystem.FilterChanges changes)
    {
        foreach (var change in changes)
        {
            if (_store!.GetComponentById(change.ComponentId) is not T item)
                continue;
            Items.AddRemove(item, change.IsAdded);
            follow(item, change.IsAdded);
        }
        changed();
    }
}
