using Kelmora.Foundation;

namespace Kelmora.Zombies;

/// <summary>Creates zombies around this object, up to a number.</summary>
public class ZC_Spawner : ZombieComponent
{
    private const int None = -1;

    /// <summary>The most zombies at the same time. A spawner of 1 creates none until other code creates the first.</summary>
    public int Capacity = 10;

    public float Range = 5;

    /// <summary>Seconds from one new zombie to the next.</summary>
    public float Interval = 2;

    /// <summary>How far the heading of a new zombie may differ from the object's, in degrees to either side.</summary>
    public float RotationRandom = 45;

    public ZombieBehaviourSystem? InitialBehaviour;
    public ZB_Emerge? EmergeBehaviour;
    public ZombieTemplateCollection? Templates;

    private int _spawnerId = None;

    /// <summary>The id of the spawner; -1 while the world does not run, or this component is off.</summary>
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
