namespace Kelmora.Missions;

/// <summary>All kinds of things that can be found. Each kind is counted at most once a frame, however much of it was found.</summary>
public class ActivatableDisplayCollections : Component, IInvokable
{
    public ActivatableDisplayCollection[] Collections = [];

    private readonly HashSet<ActivatableDisplayCollection> _dirtyCollections = new(ReferenceEqualityComparer.Instance);

    public virtual ActivatableDisplayCollection? FindCollectionById(string id)
    {
        foreach (var collection in Collections)
            if (collection.Id == id)
                return collection;
        Log.Error($"Failed to find collection {id}");
        return null;
    }

    public void MarkDirty(ActivatableDisplayCollection collection)
    {
        _dirtyCollections.Add(collection);
        Game.Instance?.Play?.Invokables.RequieInvoke(this);
    }

    public virtual void OnInvoke()
    {
        foreach (var collection in _dirtyCollections)
            collection.UpdateStats();
        _dirtyCollections.Clear();
    }

    protected override void OnFirstFrame()
    {
        foreach (var collection in Collections)
            collection.Initiaise(this);
    }
}
