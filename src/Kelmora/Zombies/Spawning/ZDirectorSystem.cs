namespace Kelmora.Zombies;

/// <summary>Creates night walkers along the roads of the horde, and sends them back into the ground by day.</summary>
public sealed class ZDirectorSystem : SystemBase
{
    // The most seconds that a step counts for: it may cover a month, but the roads are full long before.
    private const float MostSeconds = 60;

    // Walkers gather round lights and leave the roads free for others. Without this limit a long night would bring thousands.
    private const int MostWalkers = 500;

    public ZB_Emerge? EmergeBehaviour;
    public ZB_DirectorPath? PathBehaviour;

    /// <summary>What the walkers do by day; null leaves them as they are.</summary>
    public ZombieBehaviourSystem? DaybreakBehaviour;

    public ZombieTemplateCollection? ZombieTemplates;

    /// <summary>How often in a second a place for a new walker is tried.</summary>
    public float SpawnRate = 40;

    /// <summary>How many walkers burrow in a second.</summary>
    public float BurrowRate = 100;

    public Modes DayMode = Modes.Death;
    public Modes NightMode = Modes.Spawn;

    // The sleepers that go into the ground at daybreak. One that was sent for a base is not among them, and stays there by day.
    private readonly ZombieSet _nightZombies = new();

    public enum Modes
    {
        None = 0,
        Spawn = 1,
        Death = 2,
    }

    public ZSystem? ZombieSystem { get; private set; }

    /// <summary>How many sleepers rose to walk by night and are still there. Those sent for a base do not count.</summary>
    public int NightZombieCount => _nightZombies.Count;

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
        _nightZombies.Clear();
    }

    protected override void OnUpdate(in WorldTime time)
    {
        switch (World!.IsNight ? NightMode : DayMode)
        {
            case Modes.Spawn:
                Spawn(time.LimitDelta(MostSeconds).GetTicks(1 / SpawnRate, 0));
                break;
            case Modes.Death when DaybreakBehaviour is not null && _nightZombies.Count > 0:
                Burrow(time.LimitDelta(MostSeconds).GetTicks(1 / BurrowRate, 0));
                break;
        }
    }

    /// <summary>Creates a walker on the roads. Returns its record index, or -1 when there can be no more zombies.</summary>
    /// <param name="place">The place in the space of the roads.</param>
    /// <param name="seed">0 for any of the director's kinds.</param>
    public int SpawnNightwalkerAt((Quaternion Rotation, Vector3 Position) place, uint seed, bool enableEmerge)
    {
        if (ZombieSystem is not { } zombies || PathBehaviour is not { } walking)
            return -1;
        if (seed == 0 && ZombieTemplates is not null)
            seed = zombies.CreateZombieSeed(ZombieTemplates);
        var position = walking.Path?.TransformPoint(place.Position) ?? place.Position;
        var index = zombies.AddZombie(position, ZSystem.ToRotation(place.Rotation), seed, walking.BehaviourId);
        if (index < 0)
            return index;
        zombies.SetFlag(index, ZombieFlags.Nightwalker, true);
        if (enableEmerge && EmergeBehaviour is not null)
        {
            zombies.SetBehaviour(index, EmergeBehaviour.BehaviourId);
            EmergeBehaviour.OverrideNextBehaviour(index, walking.BehaviourId);
        }
        return index;
    }

    /// <summary>Tells the roads that a fence was added or removed.</summary>
    public void RegisterObstruction(int targetId, bool enable) => PathBehaviour?.RegisterObstruction(targetId, enable);

    private void Spawn(int tries)
    {
        for (; tries > 0 && _nightZombies.Count < MostWalkers; tries--)
            if (PathBehaviour?.GetSpawnCandidate() is { IsValid: true } walker
                && SpawnNightwalkerAt(PathBehaviour!.NativeSpline.GetTransform(walker), 0, enableEmerge: true) is >= 0 and var index)
                _nightZombies.Add(index);
    }

    private void Burrow(int count)
    {
        foreach (var index in _nightZombies)
        {
            if (count-- <= 0)
                return;
            _nightZombies.Remove(index);
            if (!ZombieSystem!.IsDead(index))
                ZombieSystem.SetBehaviour(index, DaybreakBehaviour!.BehaviourId);
        }
    }

    private void Zombie_Registered(int index, bool enable)
    {
        if (!enable)
            _nightZombies.Remove(index);
    }
}
