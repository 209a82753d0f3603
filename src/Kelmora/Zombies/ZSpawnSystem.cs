namespace Kelmora.Zombies;

/// <summary>Where zombies come from.</summary>
public class ZSpawnSystem : SystemBase;
