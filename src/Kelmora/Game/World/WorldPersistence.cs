namespace Kelmora;

/// <summary>Marks what belongs to the world that is kept. It has nothing to do by itself.</summary>
[StandIn]
public sealed class WorldPersistence : Component;
