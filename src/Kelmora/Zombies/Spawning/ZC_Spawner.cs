using Kelmora.Foundation;

namespace Kelmora.Zombies;

/// <summary>Zombies come from around this object, up to a number.</summary>
public class ZC_Spawner : ZombieComponent
{
    private const int None = -1;

    /// <summary>The most that are there at once; a spawner of 1 waits for others to say when.</summary>
    public int Capacity = 10;

    public float Range = 5;

    /// <summary>Seconds from one to the next.</summary>
    public float Interval = 2;

    /// <summary>Degrees to either side of the object's heading.</summary>
    public float RotationRandom = 45;

    public ZombieBehaviourSystem? InitialBehaviour;
    public ZB_Emerge? EmergeBehaviour;
    public ZombieTemplateCollection? Templates;

    private int _spawnerId = None;

    /// <summary>-1 while the world does not run, or this is off.</summary>
    public int SpawnerId => _spawnerId;

    protected ZSpawnSystem? SpawnSystem => World?.ZombieSpawnSystem;

    protected override void OnEnable() => World?.RegisterOnInitialise(World_Initialised, true);

    protected override void OnDisable() => World?.RegisterOnInitialise(World_Initialised, false);

    protected virtual void NotifySpawnerRegistered(bool enable) { }

    protected virtual ZSpawnSystem.SpawnerConfiguration GenerateSpawnerConfig() => new()
    {
        Location = Transform.Position,
        Rotation = ZSystem.ToRotation(Transform.Forward.XZ()),
        RotationRandom = RotationRandom * (MathF.PI / 180),
        Radius = Range,
        ActiveCapacity = Capacity,
        SpawnInterval = Interval,
        BehaviourId = (sbyte)(InitialBehaviour?.BehaviourId ?? None),
        EmergeBehaviourId = (sbyte)(EmergeBehaviour?.BehaviourId ?? None),
    };

    protected void UpdateSpawnerConfig()
    {
        if (_spawnerId != None)
            SpawnSystem?.SetSpawnerConfiguration(_spawnerId, GenerateSpawnerConfig());
    }

    private void World_Initialised(World world, bool enable)
    {
        if (!enable)
        {
            NotifySpawnerRegistered(false);
            SpawnSystem?.DestroySpawner(ref _spawnerId);
            return;
        }
        if (SpawnSystem is null)
            return;
        _spawnerId = SpawnSystem.CreateSpawner();
        if (Templates is not null && _spawnerId != None)
            SpawnSystem.SetSpawnerTemplates(_spawnerId, Templates.Templates);
        UpdateSpawnerConfig();
        NotifySpawnerRegistered(true);
    }
}
