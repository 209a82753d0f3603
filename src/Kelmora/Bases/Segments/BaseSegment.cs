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

/// <summary>One base of the chain: a place that can be lit, built in, armed, and held against the horde.</summary>
public sealed partial class BaseSegment : Component, IPlayItem, IEntityLevel, IEntityUpgradable, IEntityContainerSegmented,
    IEntityTappableCondition, ISerializable, IFileId, IActivatable, IActivatableListener, IUpdatable, IPoweredSource, IBaseSegmentCamera,
    UIToolTip.IToolTipTarget
{
    public const int LevelCount = 5;

    /// <summary>The level that a base without power counts as.</summary>
    public const int NoLevel = -1;

    public string? FileId;
    public Camera? Camera;
    public EBaseActivator[] Activators = [];
    public Polygon2DBase? Bounds;
    public StoreContext_BaseSegment? StoreContext;
    public Transform[] ExitPoints = [];

    /// <summary>Has to be switched on before the base can be lit; null when the base needs no power source.</summary>
    public ActivatableEntity? PowerSource;

    public BaseSegmentStages? Stages;

    /// <summary>The factory that sends turrets to the base in crates.</summary>
    public EFactory? Deliveries;

    public ConfigurationData Configuration = new();
    public BaseSegmentConfiguration[] LevelConfigurations = [];
    public BattleConfiguration? BattleConfiguration;
    public ZC_BaseDirector? BaseDirector;
    public BaseDialogue? Dialogue;
    public NPCContainer? NPCContainer;

    /// <summary>The keywords of the turret kinds that the base accepts.</summary>
    public string[] TowerWhitelist = [];

    [NotAuthored] public StatisticData Statistics;

    private ActivatableComponent _activatable;
    private ICameraProvider? _activeCamera;
    private Rect _bounds;

    /// <summary>The mode of a base. The values are written in saves.</summary>
    public enum Modes
    {
        /// <summary>The world has not started. Listeners that come or leave are told a change from or to this mode.</summary>
        None = 0,

        /// <summary>Dark: not all beacons of the base are built.</summary>
        Disabled = 1,

        /// <summary>All beacons are built, but the power source is off.</summary>
        Triggered = 2,

        /// <summary>Lit: the base has power.</summary>
        Activated = 3,

        /// <summary>Held by enemies, until no turret of the base is hostile.</summary>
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

    /// <summary>The settings of a base that don't depend on its level.</summary>
    public struct ConfigurationData()
    {
        public string? Name;
        public string? Description;

        /// <summary>A text that tells how to light the base, shown while it is dark.</summary>
        public string? Way;

        public Sprite? Icon;

        /// <summary>A tag by which scripts find the base.</summary>
        public string? Label;

        public Modes InitialMode = Modes.Disabled;

        /// <summary>How far the base opens the fog while it is lit; 0 for not at all.</summary>
        public int LOSRange = 20;

        /// <summary>
        /// How far around the base sleepers stand while it is dark. Units on their way to another place keep this distance.
        /// </summary>
        public float CrowdRange;

        public bool EnableLure = true;
        public bool IsZombieTarget = true;
        public bool ConstructFencesOnActivation = true;
        public bool WriteStateVariables = true;
        public bool HasCrateDelivery;
    }

    public struct StatisticData
    {
        /// <summary>How many turrets were made by fusing in this base.</summary>
        public int TurretFuseCount;
    }

    /// <summary>A listener that is told of the level of a base; -1 stands for none.</summary>
    public interface IOnLevel
    {
        void NotifySegmentLevel(BaseSegment segment, int olevel, int nlevel);
    }

    /// <summary>A listener that is told of the mode of a base, or of all bases.</summary>
    public interface IOnMode
    {
        void NotifySegmentMode(BaseSegment segment, Modes omode, Modes nmode);
    }

    string? IFileId.FileId => FileId;

    public World? World { get; private set; }

    /// <summary>The index of this base in the list of all bases.</summary>
    public int SegmentId { get; private set; }

    public BaseSegment Segment => this;
    public IEntityContainer? Container => World;
    public bool IsRegistered => true;

    /// <summary>True when the base was lit at least once.</summary>
    public bool IsActivated => _activatable.IsActivated;

    public Vector3 Position => Transform.Position;

    public static bool GetIsPowered(Modes mode) => mode == Modes.Activated;
    public static bool GetIsHostile(Modes mode) => mode == Modes.Hostile;
    public static bool GetIsTriggered(Modes mode) => mode is Modes.Triggered or Modes.Activated;
    public static bool GetHasFlag(Modes mode, ModesFlags flags) => ((int)flags >> ((int)mode & 31) & 1) != 0;

    /// <summary>Starts the base. Called once, when the world starts.</summary>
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

    /// <summary>The rectangle of ground around the base.</summary>
    public Rect GetBounds() => _bounds;

    public bool Contains(Vector3 position) =>
        _bounds.Contains(new Vector2(position.X, position.Z)) && (Bounds is null || Bounds.GetContains(position));

    /// <summary>Registers an entity of this base in the world. The entity joins the lists of the base by itself.</summary>
    public void RegisterEntity(MonoEntity entity, bool enable) => World?.RegisterEntity(entity, enable);

    public UIToolTip.ToolTipData GetToolTipData() => new(Configuration.Name, Configuration.Description, Configuration.Icon);

    float IEntityTappableCondition.GetTappableScore(UXGameInteractionDispatcher interaction, Performance performance) => 1;

    public ICameraProvider? GetActiveCamera() => _activeCamera ??= Camera is null ? null : new RawCamera(Camera);
    public void SetActiveCamera(ICameraProvider? provider) => _activeCamera = provider;

    /// <summary>Not supported: a base is lit by its mode alone.</summary>
    void IActivatable.SetActivated(bool activated) => throw new NotImplementedException();

    public void RegisterListener(IActivatableListener listener, bool enable) => _activatable.RegisterListener(listener, enable);

    void IActivatableListener.NotifyActivated(IActivatable activatable) { }

    /// <summary>Lights a base whose beacons are built, once its power source is on.</summary>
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
