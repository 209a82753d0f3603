using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Mathematics;
using Kelmora.Missions;
using Kelmora.Persistence;
using Kelmora.Rendering;
using Kelmora.Store;
using Kelmora.Terrain;
using Kelmora.Units;
using Kelmora.WorldLogic;
using Kelmora.Zombies;

namespace Kelmora;

/// <summary>
/// The simulated world. It holds the systems and entities, advances them with the game clock, and saves them.
/// </summary>
[FrameOrder(FrameOrders.World)]
public sealed partial class World : Component, IEntityContainer, ISerializable, ILOSSystemContainer, INavObstacles
{
    public int WorldLayer = -1;
    public HTerrainData? TerrainSystem;
    public LOSSystem? LOSSystem;
    public BaseSegmentSystem? BaseSegmentSystem;
    public ChallengeSystem? ChallengeSystem;
    public MissionSystemV2? MissionSystemV2;
    public WorldProgression[] Progression = [];
    public MPNPCSystem? MPNPCSystem;
    public UpgradeSystem? UpgradeSystem;
    public VariablesSystem? VariablesSystem;
    public BattleSystem? BattleSystem;
    public PolygonSceneLoadManager? PolySceneLoader;
    public TargetablesSystem? Targetables;
    public PassiveIncomeSystem? PassiveIncome;
    public PlayerHitPolygonManager? PolyHit;
    public ZSystem? ZombieSystem;

    /// <summary>Marks the zombies that a radar detects.</summary>
    public ZombieIndicatorRenderer? ZombieIndicators;

    public TimeOfDay? TimeOfDay;
    public SelectionManager? Selection;
    public NavigationManager? NavigationManager;
    public HTerrainVisuals? TerrainVisuals;
    public LOSManager? LOSManager;
    public TerrainDecorations? TerrainDecorations;
    public InstancedReticle? InstancedReticle;
    public MonoEntityEffects? MonoEffects;
    public Effects? Effects;
    public ActivatableCollection?[] Activatables = [];
    public ActivatableDisplayCollections? DisplayCollections;
    public ESoldier? Soldier;
    public Squad? Squad;
    public EBuildingStore? DefaultStandardStore;
    public EBuildingStore? DefaultPremiumStore;
    public WorldProxy? StaticEntities;
    public MonoEntity?[] SerializableEntities = [];
    public EntityMap? EntityMap;

    private const float NightStarts = 0.75f;
    private const float NightEnds = 0.25f;

    private static readonly RunValue<CallbackList> Updates = new(static () => new());

    private readonly HashSet<MonoEntity> _entities = new(ReferenceEqualityComparer.Instance);
    private readonly List<ZoneRegion> _zones = [];

    private event Action<World, bool>? Initialised;
    private event Action<ZoneRegion, bool>? ZoneRegistered;

    /// <summary>
    /// Called at the end of every step of the world. The list outlives the caller, which has to
    /// deregister when it is disabled.
    /// </summary>
    public static CallbackList OnUpdate => Updates.Value;

    public Play? Play { get; private set; }

    public bool IsInitialised => Play is not null;

    /// <summary>The step that is being simulated, or the last one.</summary>
    public WorldTime WorldTime { get; private set; }

    public EntityListeners EntityListeners { get; } = new();

    public IReadOnlySet<MonoEntity> Entities => _entities;
    public IReadOnlyList<ZoneRegion> Zones => _zones;

    public ZTargetSystem? ZombieTargetSystem => ZombieSystem?.ZombieTargetSystem;
    public ZMapSystem? ZombieMapSystem => ZombieSystem?.ZombieMapSystem;
    public ZMobSystem? ZombieMobSystem => ZombieSystem?.ZombieMobSystem;
    public ZSpawnSystem? ZombieSpawnSystem => ZombieSystem?.ZombieSpawnSystem;
    public ZDirectorSystem? ZombieDirectorSystem => ZombieSystem?.ZombieDirectorSystem;
    public ZVisualsSystem? ZombieVisualsSystem => ZombieSystem?.ZombieVisualsSystem;

    /// <summary>The size of the land on the x and z axes, in world units.</summary>
    public Vector2 Size => TerrainSystem?.WorldSize.ToFloatVector2() ?? default;

    public bool IsNight
    {
        get
        {
            var day = (TimeOfDay?.Time ?? 180) / 360;
            day -= MathF.Floor(day);
            return day is < NightEnds or > NightStarts;
        }
    }

    World IWorldItem.World => this;
    IEntityContainer? IEntityContainer.Container => null;
    bool IEntityContainer.IsRegistered => true;
    LOSSystem? ILOSSystemContainer.LOSSystem => LOSSystem;
    float INavObstacles.CellScale => TerrainSystem?.Scale.ToFloat() ?? 1;

    bool INavObstacles.MarkObstacle(PointH pnt, int delta) =>
        TerrainSystem is { NavMap.IsCreated: true } terrain && terrain.NavMap.MarkObstacle(pnt, delta);

    public void RegisterEntity(MonoEntity entity, bool enable)
    {
        _entities.AddRemove(entity, enable);
        EntityListeners.RegisterEntity(entity, enable);
    }

    public void RegisterListener<T>(IEntityListener<T> listener, bool enable) where T : MonoEntity =>
        EntityListeners.RegisterListener(listener, enable);

    public void RegisterZone(ZoneRegion zone, bool enable)
    {
        _zones.AddRemove(zone, enable);
        ZoneRegistered?.Invoke(zone, enable);
    }

    /// <summary>
    /// Adds or removes a callback for zones. It is also called at once for every present zone, as added or as removed.
    /// </summary>
    public void RegisterOnZoneRegistered(Action<ZoneRegion, bool> callback, bool enable)
    {
        foreach (var zone in _zones.ToArray())
            callback(zone, enable);
        if (enable)
            ZoneRegistered += callback;
        else
            ZoneRegistered -= callback;
    }

    public ZoneRegion? GetActiveZone()
    {
        foreach (var zone in _zones)
            if (zone.IsActivated)
                return zone;
        return null;
    }

    /// <summary>
    /// Adds or removes a callback for the start of the world. When the world has already started, it is called at once.
    /// </summary>
    public void RegisterOnInitialise(Action<World, bool> callback, bool enable)
    {
        if (enable)
            Initialised += callback;
        else
            Initialised -= callback;
        if (IsInitialised)
            callback(this, enable);
    }

    public BaseSegment? GetBaseSegment(Vector3 position) => BaseSegmentSystem?.GetBaseSegment(position);

    /// <summary>Called when a base has changed its mode.</summary>
    public void NotifyStateChanged(BaseSegment segment, BaseSegment.Modes old, BaseSegment.Modes mode) { }
}
