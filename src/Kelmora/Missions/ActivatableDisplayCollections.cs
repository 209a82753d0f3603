namespace Kelmora.Missions;

/// <summary>What shows the collections to the player.</summary>
[StandIn]
public class ActivatableDisplayCollections : Component
{
    public ActivatableDisplayCollection[] Collections = [];

    public virtual ActivatableDisplayCollection? FindCollectionById(string id) => null;
}
