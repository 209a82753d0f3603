/*
 * Adds up the progress of all collections that match the filter, so two with 3 and 4 found give 7.
 * ComputeValue searches the store on each call and therefore works without being bound. Binding
 * serves only notification: the follower attaches Notify to each matching collection and also
 * reports when collections start or stop matching.
 */
using Kelmora.Foundation;
using Kelmora.Missions;

namespace Kelmora.WorldLogic;

/// <summary>How many things were found or opened, in all collections with these tags together.</summary>
public sealed class WV_Activatables : WorldValue
{
    public VariablesSystem.Filter Collections = new();

    private readonly FilteredFollower<ActivatableCollection> _collections;

    public WV_Activatables() => _collections = new(Follow, NotifyValueChanged);

    public override int ComputeValue()
    {
        if (World?.VariablesSystem is not { } store)
            return 0;
        using var found = new StaticList<Component>();
        store.FindComponents(Collections, found);
        var sum = 0;
        // The filter may also match components of other kinds, which add nothing to the sum.
        foreach (var component in found)
            if (component is ActivatableCollection collection)
                sum += collection.Progress;
        return sum;
    }

    protected override void BindListener(bool enable) => _collections.Bind(World?.VariablesSystem, Collections, enable);

    private void Follow(ActivatableCollection collection, bool enable)
    {
        if (enable)
            collection.OnProgressChanged += Notify;
        else
            collection.OnProgressChanged -= Notify;
    }

    private void Notify(int progress) => NotifyValueChanged();
}
