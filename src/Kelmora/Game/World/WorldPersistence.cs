namespace Kelmora;

/// <summary>Marks an object as part of the world that is saved. It has no behaviour.</summary>
public sealed class WorldPersistence : Component;
