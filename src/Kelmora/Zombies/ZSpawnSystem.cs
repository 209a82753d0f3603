namespace Kelmora.Zombies;

/// <summary>Where zombies come from.</summary>
[StandIn]
public class ZSpawnSystem : SystemBase;
