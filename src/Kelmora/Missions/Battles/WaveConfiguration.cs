using Kelmora.Zombies;

namespace Kelmora.Missions;

/// <summary>One wave: which sleepers come, from where, and what a base needs before it may be called. It rises around its object.</summary>
public class WaveConfiguration : Component
{
    /// <summary>The surges, in the order in which they rise.</summary>
    public ZombieWaveSpawn[] Zombies = [];

    /// <summary>The boss who comes with the sleepers, and has to be beaten as well; null for none.</summary>
    public EBoss? BossTemplate;

    /// <summary>The level of turret that the wave takes, on the scale that all turrets share.</summary>
    public int RequiredTurretLevel;

    /// <summary>How many turrets of that level hold the wave.</summary>
    public double TurretCount;

    /// <summary>How many sleepers come in all, including the boss.</summary>
    public int CountZombies()
    {
        var count = BossTemplate is null ? 0 : 1;
        foreach (var surge in Zombies)
            count += surge.Count;
        return count;
    }

    /// <param name="ZombieTemplates">Null for the kinds that come to any battle.</param>
    /// <param name="After">The seconds into the battle at which they rise; sooner when no sleeper is left.</param>
    /// <param name="Place">Null for the place of the wave.</param>
    public readonly record struct ZombieWaveSpawn(ZombieTemplateCollection? ZombieTemplates, int Count, float After = 0, Transform? Place = null);
}
