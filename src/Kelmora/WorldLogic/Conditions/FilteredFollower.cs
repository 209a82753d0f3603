using Kelmora.Foundation;

namespace Kelmora.WorldLogic;

/// <summary>Follows all components of one type that match a filter.</summary>
/// <param name="follow">Called for each component that starts or stops matching.</param>
/// <param name="changed">Called once after such changes.</param>
internal sealed class FilteredFollower<T>(Action<T, bool> follow, Action changed) where T : Component
{
    private VariablesSystem? _store;
    private VariablesSystem.Filter? _filter;

    public List<T> Items { get; } = [];

    public void Bind(VariablesSystem? store, VariablesSystem.Filter? filter, bool enable)
    {
        if (enable)
        {
            _store = store;
            _filter = filter;
        }
        if (_store is { } bound && _filter is { } wanted)
            bound.RegisterFilter(wanted, Walk, enable, prewarm: true);
        if (!enable)
        {
            _store = null;
            _filter = null;
        }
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
