using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora.Zombies;

/// <summary>All spawners, and which zombie came from which.</summary>
public sealed partial class ZSpawnSystem : SystemBase
{
    private const uint FirstRandom = 4117205972;

    // How much farther out the next place is tried each time that one is taken, and how far out at most, in metres.
    private const float RoomStep = 0.05f, MostRoom = 10;

    /// <summary>The kinds for spawners that name none.</summary>
    public ZombieTemplateCollection? DefaultSpawnZombies;

    private readonly List<Action<int, bool>?> _onSpawnerZombieRegistered = [];
    private readonly List<CollectionSpawn> _collectionSpawns = [];
    private readonly List<int> _stepping = [];
    private RandomSequence _random = new(FirstRandom);

    public ZombieSpawnData SpawnData { get; } = new();
    public ZSystem? ZombieSystem { get; private set; }
    public ZMapSystem? ZombieMapSystem => ZombieSystem?.ZombieMapSystem;
    public ZMobSystem? ZombieMobSystem => ZombieSystem?.ZombieMobSystem;

    protected override void OnCreate()
    {
        base.OnCreate();
        ZombieSystem = GetAbove<ZSystem>() ?? World?.ZombieSystem;
        if (ZombieSystem is not null)
            ZombieSystem.OnZombieRegistered += Zombie_Registered;
    }

    protected override void OnDispose()
    {
        if (ZombieSystem is not null)
            ZombieSystem.OnZombieRegistered -= Zombie_Registered;
        SpawnData.Dispose();
    }

    /// <summary>Lets each spawner fill up: at first half of its capacity at once, then one zombie at a time.</summary>
    protected override void OnUpdate(in WorldTime time)
    {
        _stepping.Clear();
        _stepping.AddRange(SpawnData.ActiveSpanwners);
        foreach (var id in _stepping)
        {
            var spawner = SpawnData[id];
            if (spawner.IsAtCapacity)
                continue;
            if (spawner.LastSpawnTimeMS == 0)
            {
                for (var left = spawner.ActiveCapacity / 2 - spawner.ActiveSpawned; left > 0; left--)
                    SpawnZombie(id, time);
            }
            else if (time.GetTimeSince(spawner.LastSpawnTimeMS) >= spawner.SpawnInterval)
            {
                SpawnZombie(id, time);
            }
        }
    }

    /// <summary>Adds a spawner, which creates nothing before it is configured. Returns -1 when the world has ended.</summary>
    public int CreateSpawner() => SpawnData.IsCreated ? SpawnData.Create() : -1;

    public void SetSpawnerConfiguration(int spawnerId, in SpawnerConfiguration configuration) =>
        SpawnData[spawnerId] = SpawnData[spawnerId] with { Configuration = configuration };

    public void SetSpawnerTemplates(int spawnerId, IReadOnlyList<EZombie> templates)
    {
        var ids = RequireTemplateIds(spawnerId, templates.Count);
        for (var i = 0; i < templates.Count; i++)
            ids[i] = templates[i].TemplateId;
    }

    /// <summary>Room for the kinds of a spawner, which the caller fills in.</summary>
    public NativeArray<int> RequireTemplateIds(int spawnerId, int count)
    {
        var spawner = SpawnData[spawnerId];
        if (spawner.TemplateIds.length != count)
        {
            if (spawner.TemplateIds.length > 0)
                SpawnData.Templates.Return(ref spawner.TemplateIds);
            spawner.TemplateIds = count > 0 ? SpawnData.Templates.Allocate(count) : default;
            SpawnData[spawnerId] = spawner;
        }
        return SpawnData.Templates.Slice(spawner.TemplateIds);
    }

    /// <summary>Removes a spawner. Its zombies stay, and belong to no spawner.</summary>
    public void DestroySpawner(ref int spawnerId)
    {
        if (spawnerId < 0)
            return;
        if (SpawnData.IsCreated)
            SpawnData.Free(spawnerId);
        if (spawnerId < _onSpawnerZombieRegistered.Count)
            _onSpawnerZombieRegistered[spawnerId] = null;
        spawnerId = -1;
    }

    /// <summary>Creates one zombie of a spawner, whatever its capacity. Returns the record index, or -1.</summary>
    public int SpawnZombie(int spawnerId, in WorldTime time)
    {
        if (ZombieSystem is not { ZombieMapSystem: { } map } zombies)
            return -1;
        var spawner = SpawnData[spawnerId];
        ref readonly var configuration = ref spawner.Configuration;
        var seed = SelectSeed(spawner) is not 0 and var own ? own : zombies.CreateZombieSeed();
        var body = zombies.GetBody(ZSystem.GetTemplateIdFromSeed(seed, zombies.Templates.Length));
        var position = FindRoom(configuration, body, zombies.Paths, new ZombieCrowd(zombies, map.ZombieMap));
        var rotation = configuration.Rotation + configuration.RotationRandom * (2 * _random.Float() - 1);
        var index = zombies.AddZombie(position, rotation, seed, configuration.BehaviourId);
        if (index < 0)
            return index;
        Begin(index, configuration.EmergeBehaviourId, configuration.BehaviourId);
        spawner = SpawnData[spawnerId];
        // 0 would mean that the spawner has never created one.
        spawner.LastSpawnTimeMS = Math.Max(WorldTime.ToInt(time.Time0), 1);
        SpawnData[spawnerId] = spawner;
        Register(spawnerId, index, 0);
        return index;
    }

    /// <summary>Adds or removes a listener, which is told when a zombie of the spawner comes or goes.</summary>
    public void RegisterSpawnListener(int spawnerId, Action<int, bool> callback, bool enable)
    {
        if (spawnerId < 0)
            return;
        while (_onSpawnerZombieRegistered.Count <= spawnerId)
            _onSpawnerZombieRegistered.Add(null);
        if (enable)
            _onSpawnerZombieRegistered[spawnerId] += callback;
        else
            _onSpawnerZombieRegistered[spawnerId] -= callback;
    }

    public void RegisterSpawn(int spawnerId, int zombieIndex, bool enable)
    {
        if (spawnerId >= 0 && spawnerId < _onSpawnerZombieRegistered.Count)
            _onSpawnerZombieRegistered[spawnerId]?.Invoke(zombieIndex, enable);
    }

    public int GetAliveCount(int spawnerId)
    {
        var count = 0;
        var register = SpawnData.Register;
        for (var i = 0; i < register.Length; i++)
            if (register[i].SpawnerId == spawnerId && !ZombieSystem!.IsDead(i))
                count++;
        return count;
    }

    /// <summary>Appends the packed ids of a spawner's zombies.</summary>
    public void GetSpawnedZombies(int spawnerId, IList<uint> results)
    {
        var register = SpawnData.Register;
        for (var i = 0; i < register.Length; i++)
            if (register[i].SpawnerId == spawnerId)
                results.Add(ZombieSystem!.PackZombieId(i));
    }

    /// <summary>Appends the record indices of a spawner's zombies.</summary>
    public void GetSpawnedZombies(int spawnerId, IList<int> results)
    {
        var register = SpawnData.Register;
        for (var i = 0; i < register.Length; i++)
            if (register[i].SpawnerId == spawnerId)
                results.Add(i);
    }

    /// <summary>
    /// A place for a new zombie that overlaps no other: around the spawner, as far out as needed, and with a way to its middle.
    /// </summary>
    private static Vector3 FindRoom(in SpawnerConfiguration configuration, float body, ZombiePaths paths, ZombieCrowd crowd)
    {
        paths.TryFindGround(configuration.Location, out var middle);
        for (var more = 0f; ; more += RoomStep)
        {
            var place = middle.XZ() + Chance.InDisc() * (configuration.Radius + more);
            if (more < MostRoom && crowd.IsTaken(body, place))
                continue;
            var position = paths.Move(middle, place.AppendY(middle.Y));
            if (more >= MostRoom || !crowd.IsTaken(body, position.XZ()))
                return position;
        }
    }

    private void Register(int spawnerId, int index, int point)
    {
        SpawnData.SetInstance(index, new SpawnInstance((ushort)spawnerId, (ushort)point));
        var spawner = SpawnData[spawnerId];
        spawner.ActiveSpawned++;
        SpawnData[spawnerId] = spawner;
        RegisterSpawn(spawnerId, index, true);
    }

    /// <summary>Lets a new zombie do something before the behaviour with which it was created.</summary>
    private void Begin(int index, int startId, int behaviourId)
    {
        if (startId < 0)
            return;
        ZombieSystem!.SetBehaviour(index, startId);
        if (behaviourId >= 0 && startId < ZSystem.BehaviourCount && ZombieSystem.Behaviours[startId] is ZB_Emerge emerge)
            emerge.OverrideNextBehaviour(index, behaviourId);
    }

    /// <summary>A random seed for one of the spawner's own kinds; 0 when it names none.</summary>
    private uint SelectSeed(in Spawner spawner)
    {
        if (spawner.TemplateIds.length == 0)
            return 0;
        var template = SpawnData.Templates.Slice(spawner.TemplateIds)[Chance.Range(0, spawner.TemplateIds.length)];
        return template >= 0 ? ZombieSystem!.CreateZombieSeed(template) : 0;
    }

    private void Zombie_Registered(int index, bool enable)
    {
        if (enable)
        {
            SpawnData.SetInstance(index, SpawnInstance.Invalid);
            return;
        }
        var instance = SpawnData.GetInstance(index);
        if (instance.SpawnerId == SpawnInstance.InvalidSpawnerId)
            return;
        var spawner = SpawnData[instance.SpawnerId];
        spawner.ActiveSpawned--;
        SpawnData[instance.SpawnerId] = spawner;
        SpawnData.SetInstance(index, SpawnInstance.Invalid);
        RegisterSpawn(instance.SpawnerId, index, false);
    }
}
