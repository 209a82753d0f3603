namespace Kelmora;

/// <summary>Marks what belongs to the world that is kept. It is only a mark.</summary>
public sealed class WorldPersistence : Component;
