using Kelmora.Engine.Particles;
using Kelmora.Mathematics;
using Kelmora.Terrain;

namespace Kelmora.Zombies;

/// <summary>
/// The registry of all zombies. Other code holds packed ids, which become invalid when a zombie is gone; the horde's own
/// parts work with record indices, and with references into the records, which never move.
/// </summary>
public sealed partial class ZSystem : SystemBase, IBatchItemSystem
{
    public const uint InvalidZombieId = 0xFFFFFFFF;

    /// <summary>Behaviour ids are lower than this.</summary>
    public const int BehaviourCount = 16;

    /// <summary>The bits of a seed that name the kind.</summary>
    public const int TemplateBitSize = 4;

    /// <summary>The mask of all areas of the ground.</summary>
    public const int ZombieAreaMask = -1;

    /// <summary>As many as 16 bits can number; the last number stands for no zombie.</summary>
    public const int MaxZombies = 65535;

    private const byte NoTemplate = 255;
    private const uint FirstRandom = 0x89d4c097;

    // Half the width of the smallest body, so that no two zombies rest closer than half a metre.
    private const float SmallestBody = 0.26f;

    /// <summary>How far from a wished place the ground is searched, in metres.</summary>
    internal const float GroundSearch = 10;

    public ZMapSystem? ZombieMapSystem;
    public ZMobSystem? ZombieMobSystem;
    public ZTargetSystem? ZombieTargetSystem;
    public ZSpawnSystem? ZombieSpawnSystem;
    public ZDirectorSystem? ZombieDirectorSystem;
    public ZVisualsSystem? ZombieVisualsSystem;

    /// <summary>Marks the zombies that the squad hears.</summary>
    public ZombieIndicatorRenderer? IndicatorSystem;

    public ZB_Knockback? Knockback;

    /// <summary>The kinds of zombie, at most 16.</summary>
    public EZombie[] Templates = [];

    /// <summary>Shown where a zombie bursts.</summary>
    public ParticleSystem? ZombieExplosion;

    /// <summary>The id of the zombies' size, for finding their ways.</summary>
    public int ZombieAgentSettingsId = 1;

    /// <summary>The records of all zombies by index, including free ones.</summary>
    [NotAuthored] public NativeList<ZombieData> Zombies;

    [NotAuthored] public NativeList<ZombieExtraData> ZombieExtra;

    private readonly Dictionary<string, int> _behavioursByName = [];
    private readonly ZombieBehaviourSystem?[] _behaviours = new ZombieBehaviourSystem?[BehaviourCount];
    private readonly ZombieBehaviourSystem.ZombieMutables.MovedZombiesData _movedZombies = new();
    private NativeList<int> _pooledIds;
    private NativeArray<ZombieConfiguration> _templateData;
    private NativeArray<float> _bodies;
    private NativeList<Vector3> _targetLocations;
    private RandomSequence _random = new(FirstRandom);
    private int _lowQualityRef;
    private TimeSpan _missed;

    /// <summary>Raised for each new zombie, before its behaviour is told, and for each one that goes.</summary>
    public event Action<int, bool>? OnZombieRegistered;

    /// <summary>Raised when a zombie was hurt or healed, before it dies of that.</summary>
    public event Action<int, DamageResults>? OnZombieDamaged;

    /// <summary>Raised with all zombies that have moved since the last time.</summary>
    public event Action<MovedZombies>? OnZombiesMoved;

    public ZombieStageManager StateManager { get; } = new();

    /// <summary>How zombies find their way, and how much of that a step may cost.</summary>
    public ZombiePaths Paths { get; private set; } = new(null, NavAgent.Zombie);

    public NavAgent ZombieAgentId => NavAgent.ById(ZombieAgentSettingsId);

    public HTerrainData? TerrainSystem { get; private set; }

    /// <summary>The configuration of each kind.</summary>
    public NativeArray<ZombieConfiguration> TemplateData => _templateData;

    public IReadOnlyList<ZombieBehaviourSystem?> Behaviours => _behaviours;

    /// <summary>Half the width of the widest kind.</summary>
    public float LargestBody { get; private set; } = SmallestBody;

    /// <summary>True while a caller wants the horde to cost less time.</summary>
    public bool IsLowQualityMode => _lowQualityRef > 0;

    public void RegisterLowQuality(bool enable) => _lowQualityRef += enable ? 1 : -1;

    protected override void OnCreate()
    {
        base.OnCreate();
        GetIfNull(ref ZombieMapSystem);
        GetIfNull(ref ZombieMobSystem);
        GetIfNull(ref ZombieTargetSystem);
        GetIfNull(ref ZombieSpawnSystem);
        GetIfNull(ref ZombieDirectorSystem);
        GetIfNull(ref ZombieVisualsSystem);
        TerrainSystem = World?.TerrainSystem;
        _movedZombies.Map = ZombieMapSystem?.ZombieMap;

        // Allocated at full size: growing would make references to records invalid.
        Zombies.Allocate(MaxZombies);
        ZombieExtra.Allocate(MaxZombies);
        _pooledIds.Allocate(64);
        _targetLocations.Allocate(1024);
        _templateData.Allocate(Templates.Length);
        _bodies.Allocate(Templates.Length);
        for (var i = 0; i < Templates.Length; i++)
        {
            Templates[i].Initialise(i);
            _templateData[i] = Templates[i].Type?.Configuration ?? default;
            _bodies[i] = MathF.Max(Templates[i].Type?.Size.X / 2 ?? 0, SmallestBody);
            LargestBody = MathF.Max(LargestBody, _bodies[i]);
        }
        StateManager.Allocate();
        Paths = new ZombiePaths(World, ZombieAgentId);
    }

    public override void Initialise(World world)
    {
        base.Initialise(world);
        TerrainSystem = world.TerrainSystem;
        foreach (var behaviour in _behaviours)
            behaviour?.Initialise();
    }

    protected override void OnDispose()
    {
        StateManager.Dispose();
        _templateData.SafeDispose();
        _bodies.SafeDispose();
        _targetLocations.SafeDispose();
        _pooledIds.SafeDispose();
        ZombieExtra.SafeDispose();
        Zombies.SafeDispose();
    }

    /// <summary>
    /// Runs all behaviours one after the other, then moves zombies apart and tells the map and the targets what happened.
    /// </summary>
    protected override void OnUpdate(in WorldTime time)
    {
        var step = time.Watched;
        if (IsLowQualityMode)
        {
            // The time is added up, not measured from the end of the last step: the game may have stood still since.
            _missed += step.Delta;
            if (Clock.FrameCount % 2 != 0)
                return;
            step.Tick = StateManager.Time.Tick + 1;
            step.Time0 = time.Time1 - _missed;
        }
        _missed = default;
        StateManager.Time = step;
        Paths.BeginStep();
        foreach (var behaviour in _behaviours)
        {
            if (behaviour is null)
                continue;
            try { behaviour.Step(step); }
            catch (Exception error) { Log.Exception(error, behaviour); }
        }
        Spread(step);
        CommitMovedZombies();
        ZombieTargetSystem?.NotifyTargets();
    }

    /// <summary>
    /// Moves the times of all zombies along with time that they don't live through, such as a pause. So they go on rising and falling after it.
    /// </summary>
    public void Skip(TimeSpan from, TimeSpan to)
    {
        var skipped = unchecked(WorldTime.ToInt(to) - WorldTime.ToInt(from));
        if (skipped == 0)
            return;
        StateManager.Time.Time0 += to - from;
        StateManager.Time.Time1 += to - from;
        foreach (ref var zombie in Zombies.AsSpan())
            unchecked
            {
                zombie.LastHitTimeMS += skipped;
                zombie.BehaviourTimeMS += skipped;
            }
    }

    /// <summary>Called by each behaviour when it is created and when it is removed.</summary>
    public void RegisterBehaviour(ZombieBehaviourSystem behaviour, bool enable)
    {
        if ((uint)behaviour.BehaviourId >= BehaviourCount)
        {
            Log.Error($"Invalid behaviour id: {behaviour.BehaviourId}", behaviour);
            return;
        }
        if (enable)
        {
            _behaviours[behaviour.BehaviourId] = behaviour;
            _behavioursByName[behaviour.SceneObject.Name] = behaviour.BehaviourId;
            return;
        }
        if (ReferenceEquals(_behaviours[behaviour.BehaviourId], behaviour))
            _behaviours[behaviour.BehaviourId] = null;
        _behavioursByName.Remove(behaviour.SceneObject.Name);
    }

    /// <summary>The id of a behaviour; -1 when there is none of that name.</summary>
    public int GetBehaviourByName(string name) => _behavioursByName.GetValueOrDefault(name, -1);

    public ZombieBehaviourSystem? GetBehaviour(int index, in ZombieData zombie) =>
        zombie.BehaviourId < BehaviourCount ? _behaviours[zombie.BehaviourId] : null;

    /// <summary>Half the width of a zombie, by its kind's footprint.</summary>
    public float GetBody(in ZombieData zombie) => GetBody(zombie.TemplateId);

    /// <summary>Half the width of a kind.</summary>
    public float GetBody(int templateId) => templateId < _bodies.Length ? _bodies[templateId] : SmallestBody;

    private void GetIfNull<T>(ref T? system) where T : class => system ??= SceneObject.GetBelow<T>();
}
