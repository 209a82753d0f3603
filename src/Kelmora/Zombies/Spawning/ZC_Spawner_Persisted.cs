namespace Kelmora.Zombies;

/// <summary>A spawner that is used up once enough of its zombies have gone.</summary>
public class ZC_Spawner_Persisted : ZC_Spawner
{
    /// <summary>The number of zombies after which the spawner is used up.</summary>
    public int TotalCapacity = 100;

    private int _killedCount;

    protected override void NotifySpawnerRegistered(bool enable) =>
        SpawnSystem?.RegisterSpawnListener(SpawnerId, Zombie_Registered, enable);

    protected override ZSpawnSystem.SpawnerConfiguration GenerateSpawnerConfig()
    {
        var configuration = base.GenerateSpawnerConfig();
        configuration.ActiveCapacity = Math.Max(Math.Min(Capacity, TotalCapacity - _killedCount), 0);
        return configuration;
    }

    private void Zombie_Registered(int index, bool enable)
    {
        if (enable)
            return;
        _killedCount++;
        UpdateSpawnerConfig();
    }
}
