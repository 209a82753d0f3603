using Kelmora.Engine.Animation;
using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Mathematics;
using Kelmora.Rendering;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Bases;

/// <summary>A turret that aims at enemies near its base, shoots, and earns. Two equal ones fuse into a stronger one.</summary>
public partial class ETurret : EBuilding, IEntityLevel, IEntitySetLevel, IEntityIncome, IEntityInteractor, IEntityHitPoints,
    IEntityDamageable, IEntityHostility, ISerializable, ISystemUpdatable, IFuseModel, IRefusing
{
    private const int FullHealth = 10;

    private static readonly Vector3 BarPlace = new(0, 3.4f, 0);

    /// <summary>The values that can be raised point by point; empty, because there are none yet.</summary>
    public static readonly IReadOnlyList<StatConnection> Stats = [];

    public Transform? AimPivot;
    public Transform[] YawPivots = [];
    public Transform[] PitchPivots = [];

    /// <summary>A template, which a live instance replaces once the turret is in the world.</summary>
    public ShootEffect? ShootEffect;

    /// <summary>Seconds from the beginning of one burst to the next.</summary>
    public float ShootInterval = 1;

    public int Burst = 1;
    public float BurstInterval = 0.1f;

    /// <summary>The layers of the entities that the turret can be dropped on.</summary>
    public int InteractionMask;

    /// <summary>How much an idle turret prefers to look to its right, and ahead.</summary>
    public Vector2 IdleLookBias = new(0, 0.5f);

    public Animator? Animator;
    public TurretAnimHelper? AnimHelper;
    public FuseEffectModel? FuseModel;

    /// <summary>The drill below the turret, which spins while the player drags it.</summary>
    public Transform? DrillModel;

    public List<ConditionalVisibility> RangeParts = [];
    public List<ConditionalVisibility> DamageParts = [];

    [Authored] private int _selfLevel;

    private int _trackingHash;
    private RigidAimHelper? _aimHelper;
    private TimedEvent<float> _lastHealthDelta;
    private InstancedBatch<HealthbarMesh.Instance>.Reference _healthBar;
    private int _disableRef;

    /// <summary>A part of the model that is shown at some levels: bit n of the mask stands for level n.</summary>
    public record struct ConditionalVisibility(uint LevelMask, SceneObject Object);

    public new TurretType? Type
    {
        get => base.Type as TurretType;
        set => base.Type = value;
    }

    FuseEffectModel? IFuseModel.FuseModel => FuseModel;

    /// <summary>The level within the turret's kind.</summary>
    public int SelfLevel => _selfLevel;

    int IEntityLevel.Level => _selfLevel;

    /// <summary>The level on the scale that all kinds of turrets share.</summary>
    public int GlobalLevel => _selfLevel + (Type?.BaseLevel ?? 0);

    [Authored] public int HitPoints { get; set; } = FullHealth;
    [Authored] public int MaxHitPoints { get; set; } = FullHealth;

    public bool IsDisabled => _disableRef > 0;

    /// <summary>
    /// Seconds since the turret was last hurt; the largest number when its last change of health was not damage.
    /// </summary>
    public float TimeSinceHit => _lastHealthDelta.IsSet && _lastHealthDelta.Value < 0 ? _lastHealthDelta.TimeSinceEvent : float.MaxValue;

    /// <summary>
    /// The price of a turret. On free ground it is the price of that base's turret store; while the player has not chosen the
    /// ground yet, that of the base he views.
    /// </summary>
    public override ResourceSet GetTemplateCost(ESlotBase? slot) => slot is null && Game.Instance is { Play: { } play } game
        ? play.GetTurretCost(this, play.PlacementManager?.Placement.Container.Value?.Segment ?? game.PlayUI?.ActiveSegment)
        : base.GetTemplateCost(slot);

    public override void Initialise(MonoEntity? template)
    {
        base.Initialise(template);
        if (template is ETurret turret)
            _aimHelper = turret.RequireAimHelper();
        NotifyStatChange();
    }

    public override void SetContainer(IEntityContainer? container)
    {
        if (ReferenceEquals(container, Container))
            return;
        World?.RegisterUpdatable(this, false);
        base.SetContainer(container);
        World?.RegisterUpdatable(this, true);
        if (World is not null)
            ShootEffect = ShootEffect?.RequireMutableInstance(World);
    }

    public virtual void SetSelfLevel(int level)
    {
        _selfLevel = level;
        NotifyStatChange();
    }

    /// <summary>Sets the level at which a copy begins, without telling listeners.</summary>
    protected void StartAtLevel(int level) => _selfLevel = level;

    /// <summary>The values of the present level; default without a kind, or below level 0.</summary>
    public TurretType.LevelConfiguration GetLevelConfiguration()
    {
        if (Type is not { LevelConfigs.Count: > 0 } type || _selfLevel < 0)
            return default;
        if (_selfLevel >= type.LevelConfigs.Count)
            _selfLevel = type.LevelConfigs.Count - 1;
        return type.LevelConfigs[_selfLevel];
    }

    /// <summary>Shows the parts that belong to the present level.</summary>
    public void NotifyStatChange()
    {
        var level = Type is { } type && _selfLevel >= type.LevelCount ? type.LevelCount - 1 : _selfLevel;
        Show(RangeParts, level);
        Show(DamageParts, level);
    }

    /// <summary>
    /// Disables the turret, or ends that. It neither shoots nor earns until each call with true has been matched by one with
    /// false.
    /// </summary>
    public void RegisterDisable(bool disable) => _disableRef += disable ? 1 : -1;

    public void IssueDamage(in DamageEvent damage) => DeltaHitPoints(-damage.Damage);

    public Hostilities GetHostility(Component? source) => source switch
    {
        ESoldier => IsHostile ? Hostilities.Hostile : Hostilities.Friendly,
        EBuilding building => building.IsHostile != IsHostile ? Hostilities.Hostile : Hostilities.Friendly,
        Zombies.ZSystem => IsHostile ? Hostilities.Friendly : Hostilities.Hostile,
        _ => Hostilities.Indifferent,
    };

    /// <summary>Saves the level within the kind, from which all other values follow.</summary>
    public virtual void Serialize(JBScope scope)
    {
        if (!scope.CanReadOrWrite(sizeof(int)))
            return;
        var level = _selfLevel;
        scope.Serialize(ref level);
        if (level != _selfLevel)
            SetSelfLevel(Math.Max(-1, level));
    }

    /// <summary>Turrets can't be selected, because a tap goes to their slot.</summary>
    public override bool IsSelectable(UXEntitySelectInteraction? select, Performance? performance) => false;

    protected override void OnCreate()
    {
        _trackingHash = Animator is null ? 0 : Animator.GetParameterHash("IsTracking");
        _aimHelper ??= RequireAimHelper();
    }

    protected override void OnDisable() => _healthBar.Dispose();

    private RigidAimHelper RequireAimHelper()
    {
        if (_aimHelper is null)
        {
            _aimHelper = new();
            _aimHelper.BakePivots(Transform, YawPivots, PitchPivots);
        }
        return _aimHelper;
    }

    private void DeltaHitPoints(int delta)
    {
        if (HitPoints <= 0)
            return;
        _lastHealthDelta.Set(delta);
        HitPoints += delta;
        if (HitPoints <= 0)
            Effects.Break(this);
    }

    private static void Show(List<ConditionalVisibility> parts, int level)
    {
        foreach (var (mask, part) in parts)
            part.Active = (mask >> (level & 31) & 1) != 0;
    }
}
