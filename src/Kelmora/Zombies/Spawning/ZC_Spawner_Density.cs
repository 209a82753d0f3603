namespace Kelmora.Zombies;

/// <summary>Marks a place, and does nothing by itself.</summary>
public class ZC_Spawner_Density : ZombieComponent;
