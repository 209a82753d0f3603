namespace Kelmora.Missions;

/// <summary>What shows the collections to the player.</summary>
public class ActivatableDisplayCollections : Component;
