using Kelmora.Mathematics;

namespace Kelmora.Zombies;

/// <summary>Now and then creates a whole mob at the edge of the land, and a road of lures that leads it to a base or the hero.</summary>
public sealed partial class ZMobSystem : SystemBase
{
    private const float Rest = 10;
    private const float RoadIntensity = 100;
    private const float Spread = 3;
    private const uint FirstSeed = 270369;
    private const uint SeedFactor = 123;
    private const int None = -1;

    public MobConfiguration[] Configurations = [MobConfiguration.Default];

    /// <summary>How far the roads of lures reach to either side.</summary>
    public float PathWidth = 5;

    public TransformCollectionList? SpawnPoints;

    private MobEvent[] _mobEvents = [];

    public ZSystem? ZombieSystem { get; private set; }

    public bool CanSpawnMob => SpawnPoints is { Count: > 0 };

    private ZMapSystem? Map => ZombieSystem?.ZombieMapSystem;

    protected override void OnCreate()
    {
        base.OnCreate();
        ZombieSystem = GetAbove<ZSystem>() ?? World?.ZombieSystem;
        _mobEvents = new MobEvent[Configurations.Length];
        var seed = FirstSeed;
        foreach (ref var mob in _mobEvents.AsSpan())
        {
            mob = new MobEvent { Seed = seed - 1, SpawnedZombies = [], LurePathId = None };
            seed = RandomSequence.Step(seed);
        }
    }

    protected override void OnDispose()
    {
        _mobEvents = [];
        _lurePaths.Clear();
    }

    protected override void OnUpdate(in WorldTime time)
    {
        if (ZombieSystem is not { } zombies)
            return;
        var shortestRest = float.MaxValue;
        foreach (ref var mob in _mobEvents.AsSpan())
        {
            mob.TimeSinceInvoke += time.DeltaTime;
            shortestRest = MathF.Min(shortestRest, mob.TimeSinceInvoke);
            for (var i = mob.SpawnedZombies.Count - 1; i >= 0; i--)
            {
                if (zombies.IsValid(mob.SpawnedZombies[i]))
                    continue;
                mob.SpawnedZombies[i] = mob.SpawnedZombies[^1];
                mob.SpawnedZombies.RemoveAt(mob.SpawnedZombies.Count - 1);
            }
        }
        PaintLurePaths(time.DeltaTime * RoadIntensity);
        if (_mobEvents.Length == 0 || !CanSpawnMob || World!.Play is { Configuration.DisableZombieSpawns: true } || !(shortestRest > Rest))
            return;
        var id = GetNextEventId(0);
        if (id == None)
            return;
        BeginInvoke(id);
        SetDefaultTarget(id);
        EndInvoke(id);
    }

    /// <summary>The index of the event that is most overdue; -1 when none is due within the seconds.</summary>
    public int GetNextEventId(float minTime)
    {
        var found = None;
        var baseCount = World?.BaseSegmentSystem?.ActiveSegmentCount ?? 0;
        for (var i = 0; i < Configurations.Length; i++)
        {
            var random = Seeded(_mobEvents[i].Seed);
            var remaining = Configurations[i].GetInterval(random.Float(), baseCount) - _mobEvents[i].TimeSinceInvoke;
            if (remaining < minTime)
                (found, minTime) = (i, remaining);
        }
        return found;
    }

    /// <summary>Fills the mob up at one of the spawn points.</summary>
    public void BeginInvoke(int eventId)
    {
        Log.Message($"Invoking {eventId}");
        var random = Seeded(_mobEvents[eventId].Seed * SeedFactor);
        var point = (int)((random.Next() - 1) & int.MaxValue);
        SpawnMob(eventId, point, random.Next() - 1);
    }

    public void SetDefaultTarget(int eventId) =>
        SetMobTarget(eventId, GetMobTarget(Seeded(_mobEvents[eventId].Seed * SeedFactor).Next() - 1));

    /// <summary>Starts the event's interval again, with another seed.</summary>
    public void EndInvoke(int eventId)
    {
        ref var mob = ref _mobEvents[eventId];
        mob.Seed = Seeded(mob.Seed * SeedFactor).Next() - 1;
        mob.TimeSinceInvoke = 0;
    }

    public void SpawnMob(int eventId, int pointIndex, uint seed)
    {
        if (!CanSpawnMob)
        {
            Log.Error("Cannot spawn mob without spawn points");
            return;
        }
        var point = SpawnPoints!.Get(pointIndex % SpawnPoints.Count);
        if (point.IsValid)
            SpawnMob(eventId, point.GetWorldPosition(), seed);
        else
            Log.Error("Unable to find spawn point");
    }

    /// <summary>Fills the mob up at a position. Members that are still there count.</summary>
    public int SpawnMob(int eventId, Vector3 position, uint seed)
    {
        ref var mob = ref _mobEvents[eventId];
        // A mob that is still complete gets its next road from where it stands; a road from elsewhere would lead no zombie.
        mob.SpawnPosition = mob.SpawnedZombies.Count < Configurations[eventId].Count ? position : GetMiddle(mob);
        var random = Seeded(seed);
        while (mob.SpawnedZombies.Count < Configurations[eventId].Count)
        {
            var place = position + new Vector3((random.Float() - 0.5f) * Spread, 0, (random.Float() - 0.5f) * Spread);
            var id = Map?.SpawnZombieAt(place) ?? ZSystem.InvalidZombieId;
            if (id == ZSystem.InvalidZombieId)
                break;
            mob.SpawnedZombies.Add(id);
        }
        return eventId;
    }

    /// <summary>The place of a random base that may be attacked, or else of the hero.</summary>
    public Vector3 GetMobTarget(uint seed)
    {
        Vector3? target = null;
        var luck = Seeded(seed).Float();
        if (World?.BaseSegmentSystem is { } bases)
            for (var i = 0; i < bases.ActiveSegments.Count; i++)
                if (bases.ActiveSegments[i] is var segment && segment.IsAttackTaget && (i == 0 || luck < 1f / i))
                    target = segment.Position;
        return target ?? World?.Soldier?.Position ?? default;
    }

    /// <summary>Leads the mob to a place, by a road of lures of its own.</summary>
    public void SetMobTarget(int eventId, Vector3 destination)
    {
        ref var mob = ref _mobEvents[eventId];
        if (mob.LurePathId != None)
            ReleaseLurePath(mob.LurePathId);
        mob.LurePathId = CreateLurePath(mob.SpawnPosition, destination);
    }

    public int GetMobAliveCount(int eventId)
    {
        var count = 0;
        foreach (var id in _mobEvents[eventId].SpawnedZombies)
            if (!ZombieSystem!.IsDead(id))
                count++;
        return count;
    }

    private Vector3 GetMiddle(in MobEvent mob)
    {
        var sum = Vector3.Zero;
        foreach (var id in mob.SpawnedZombies)
            sum += ZombieSystem!.GetZombie(id).Position;
        return sum / Math.Max(mob.SpawnedZombies.Count, 1);
    }

    /// <summary>The random numbers of a seed, without the first one: neighbouring seeds would begin alike.</summary>
    private static RandomSequence Seeded(uint seed) => new(RandomSequence.Step(seed == 0 ? 1 : seed));
}
