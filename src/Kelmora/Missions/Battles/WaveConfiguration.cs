using Kelmora.Zombies;

namespace Kelmora.Missions;

/// <summary>One wave: who comes, from where, and what a base needs before it may be called. It rises around its object.</summary>
public class WaveConfiguration : Component
{
    /// <summary>In the order in which they rise.</summary>
    public ZombieWaveSpawn[] Zombies = [];

    /// <summary>Comes with the others, and has to go as well.</summary>
    public EBoss? BossTemplate;

    /// <summary>The level of the turret that it takes, on the scale that all turrets share.</summary>
    public int RequiredTurretLevel;

    /// <summary>So many turrets of that level hold it.</summary>
    public double TurretCount;

    /// <summary>How many come in all, the boss among them.</summary>
    public int CountZombies()
    {
        var count = BossTemplate is null ? 0 : 1;
        foreach (var surge in Zombies)
            count += surge.Count;
        return count;
    }

    /// <param name="ZombieTemplates">None for whoever comes to any battle.</param>
    /// <param name="After">So many seconds into the battle, or as soon as nobody else is left.</param>
    /// <param name="Place">None for where the wave is.</param>
    public readonly record struct ZombieWaveSpawn(ZombieTemplateCollection? ZombieTemplates, int Count, float After = 0, Transform? Place = null);
}
