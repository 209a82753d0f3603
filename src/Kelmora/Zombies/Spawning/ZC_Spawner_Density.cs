namespace Kelmora.Zombies;

/// <summary>Marks a place by itself.</summary>
public class ZC_Spawner_Density : ZombieComponent;
