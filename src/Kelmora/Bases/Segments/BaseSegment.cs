using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Input;
using Kelmora.Mathematics;
using Kelmora.Missions;
using Kelmora.Store;
using Kelmora.Units;
using Kelmora.Zombies;

namespace Kelmora.Bases;

/// <summary>One base of the chain: a place that can be woken, built in, armed, and held against the horde.</summary>
public sealed partial class BaseSegment : Component, IPlayItem, IEntityLevel, IEntityUpgradable, IEntityContainerSegmented,
    IEntityTappableCondition, ISerializable, IFileId, IActivatable, IActivatableListener, IUpdatable, IPoweredSource, IBaseSegmentCamera,
    UIToolTip.IToolTipTarget
{
    public const int LevelCount = 5;

    /// <summary>What a base counts as in a look-up of levels while it has no power.</summary>
    public const int NoLevel = -1;

    public string? FileId;
    public Camera? Camera;
    public EBaseActivator[] Activators = [];
    public Polygon2DBase? Bounds;
    public StoreContext_BaseSegment? StoreContext;
    public Transform[] ExitPoints = [];

    /// <summary>Must be switched on before the base can wake.</summary>
    public ActivatableEntity? PowerSource;

    public BaseSegmentStages? Stages;

    /// <summary>Sends it turrets in crates.</summary>
    public EFactory? Deliveries;

    public ConfigurationData Configuration = new();
    public BaseSegmentConfiguration[] LevelConfigurations = [];
    public BattleConfiguration? BattleConfiguration;
    public ZC_BaseDirector? BaseDirector;
    public BaseDialogue? Dialogue;
    public NPCContainer? NPCContainer;

    /// <summary>The keywords of the turret kinds that it takes.</summary>
    public string[] TowerWhitelist = [];

    [NotAuthored] public StatisticData Statistics;

    private ActivatableComponent _activatable;
    private ICameraProvider? _activeCamera;
    private Rect _bounds;

    /// <summary>How a base stands. The values are those of saves.</summary>
    public enum Modes
    {
        /// <summary>Before the world started; also told as the other side of coming and leaving.</summary>
        None = 0,

        /// <summary>Dark: not all of its beacons stand.</summary>
        Disabled = 1,

        /// <summary>Its beacons stand, and wait for the power source.</summary>
        Triggered = 2,

        /// <summary>Lit.</summary>
        Activated = 3,

        /// <summary>Held by others, until none of its turrets is hostile.</summary>
        Hostile = 4,
    }

    [Flags]
    public enum ModesFlags
    {
        None = 1,
        Disabled = 2,
        Triggered = 4,
        Activated = 8,
        Hostile = 16,
    }

    /// <summary>What a base is, as opposed to what it is worth at a level.</summary>
    public struct ConfigurationData()
    {
        public string? Name;
        public string? Description;

        /// <summary>What lights it, told while it is dark.</summary>
        public string? Way;

        public Sprite? Icon;

        /// <summary>A tag that scripts find the base by.</summary>
        public string? Label;

        public Modes InitialMode = Modes.Disabled;

        /// <summary>How far it sees while it is lit; 0 for a base that sees nothing.</summary>
        public int LOSRange = 20;

        /// <summary>How far around it sleepers stand while it is dark. Who only passes keeps away from them.</summary>
        public float CrowdRange;

        public bool EnableLure = true;
        public bool IsZombieTarget = true;
        public bool ConstructFencesOnActivation = true;
        public bool WriteStateVariables = true;
        public bool HasCrateDelivery;
    }

    public struct StatisticData
    {
        /// <summary>Turrets made by fusing in this base.</summary>
        public int TurretFuseCount;
    }

    /// <summary>Follows the level of a base; -1 stands for none.</summary>
    public interface IOnLevel
    {
        void NotifySegmentLevel(BaseSegment segment, int olevel, int nlevel);
    }

    /// <summary>Follows the mode of a base, or of all of them.</summary>
    public interface IOnMode
    {
        void NotifySegmentMode(BaseSegment segment, Modes omode, Modes nmode);
    }

    string? IFileId.FileId => FileId;

    public World? World { get; private set; }

    /// <summary>Its place in the list of all bases.</summary>
    public int SegmentId { get; private set; }

    public BaseSegment Segment => this;
    public IEntityContainer? Container => World;
    public bool IsRegistered => true;

    /// <summary>It was lit at least once.</summary>
    public bool IsActivated => _activatable.IsActivated;

    public Vector3 Position => Transform.Position;

    public static bool GetIsPowered(Modes mode) => mode == Modes.Activated;
    public static bool GetIsHostile(Modes mode) => mode == Modes.Hostile;
    public static bool GetIsTriggered(Modes mode) => mode is Modes.Triggered or Modes.Activated;
    public static bool GetHasFlag(Modes mode, ModesFlags flags) => ((int)flags >> ((int)mode & 31) & 1) != 0;

    /// <summary>Called once by the registry, when the world starts.</summary>
    public void Initialise(World world, int segmentId)
    {
        _activatable.Initialise(this);
        World = world;
        SegmentId = segmentId;
        _bounds = Bounds is not null ? Bounds.GetBounds() : new Rect(Position.X - 5, Position.Z - 5, 10, 10);
        SetMode(Configuration.InitialMode);
        if (Configuration.Label is { } label)
            world.VariablesSystem?.RegisterTags(this, [label], enable: true, deregisterIfEmpty: false);
        Stages?.Initialise(this);
        StoreContext?.Initialise(this);
    }

    /// <summary>The ground rectangle around it.</summary>
    public Rect GetBounds() => _bounds;

    public bool Contains(Vector3 position) =>
        _bounds.Contains(new Vector2(position.X, position.Z)) && (Bounds is null || Bounds.GetContains(position));

    /// <summary>What enters the base enters the world; its kind decides what it joins in the base.</summary>
    public void RegisterEntity(MonoEntity entity, bool enable) => World?.RegisterEntity(entity, enable);

    public UIToolTip.ToolTipData GetToolTipData() => new(Configuration.Name, Configuration.Description, Configuration.Icon);

    float IEntityTappableCondition.GetTappableScore(UXGameInteractionDispatcher interaction, Performance performance) => 1;

    public ICameraProvider? GetActiveCamera() => _activeCamera ??= Camera is null ? null : new RawCamera(Camera);
    public void SetActiveCamera(ICameraProvider? provider) => _activeCamera = provider;

    /// <summary>Bases wake through their mode alone.</summary>
    void IActivatable.SetActivated(bool activated) => throw new NotImplementedException();

    public void RegisterListener(IActivatableListener listener, bool enable) => _activatable.RegisterListener(listener, enable);

    void IActivatableListener.NotifyActivated(IActivatable activatable) { }

    /// <summary>The power source was switched.</summary>
    void IActivatableListener.NotifyActivatedChanged(IActivatable activatable, bool activated)
    {
        if (Mode != Modes.Triggered || !HasSource)
            return;
        SetMode(Modes.Activated);
        if (World?.Play is { IsLoaded: true })
            Game.Instance?.PlayUI?.ShowBaseActivated(this);
    }

    protected override void OnDestroy() => _update.Dispose();
}
