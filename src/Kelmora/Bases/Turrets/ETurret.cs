using Kelmora.Engine.Animation;
using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Mathematics;
using Kelmora.Rendering;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Bases;

/// <summary>Aims at what comes near its base, shoots, and earns; two equal ones fuse into a stronger one.</summary>
public partial class ETurret : EBuilding, IEntityLevel, IEntitySetLevel, IEntityIncome, IEntityInteractor, IEntityHitPoints,
    IEntityDamageable, IEntityHostility, ISerializable, ISystemUpdatable, IFuseModel
{
    private const int FullHealth = 10;

    private static readonly Vector3 BarPlace = new(0, 2, 0);

    /// <summary>What can be raised point by point; nothing yet.</summary>
    public static readonly IReadOnlyList<StatConnection> Stats = [];

    public Transform? AimPivot;
    public Transform[] YawPivots = [];
    public Transform[] PitchPivots = [];

    /// <summary>A template; in the world its one live instance takes its place.</summary>
    public ShootEffect? ShootEffect;

    /// <summary>Seconds from one burst to the next.</summary>
    public float ShootInterval = 1;

    public int Burst = 1;
    public float BurstInterval = 0.1f;

    /// <summary>The layers of what it can be dropped on.</summary>
    public int InteractionMask;

    /// <summary>Where it rather looks when it has nothing to do: to its right, and ahead.</summary>
    public Vector2 IdleLookBias = new(0, 0.5f);

    public Animator? Animator;
    public TurretAnimHelper? AnimHelper;
    public FuseEffectModel? FuseModel;

    /// <summary>Spins below it while a hand holds it.</summary>
    public Transform? DrillModel;

    public List<ConditionalVisibility> RangeParts = [];
    public List<ConditionalVisibility> DamageParts = [];

    [Authored] private int _selfLevel;

    private int _trackingHash;
    private RigidAimHelper? _aimHelper;
    private TimedEvent<float> _lastHealthDelta;
    private InstancedBatch<HealthbarMesh.Instance>.Reference _healthBar;
    private int _disableRef;

    /// <summary>A part of the model; bit n of the mask shows it at level n.</summary>
    public record struct ConditionalVisibility(uint LevelMask, SceneObject Object);

    public new TurretType? Type
    {
        get => base.Type as TurretType;
        set => base.Type = value;
    }

    FuseEffectModel? IFuseModel.FuseModel => FuseModel;

    /// <summary>The level within its kind.</summary>
    public int SelfLevel => _selfLevel;

    int IEntityLevel.Level => _selfLevel;

    /// <summary>The level on the scale that all turrets share.</summary>
    public int GlobalLevel => _selfLevel + (Type?.BaseLevel ?? 0);

    [Authored] public int HitPoints { get; set; } = FullHealth;
    [Authored] public int MaxHitPoints { get; set; } = FullHealth;

    public bool IsDisabled => _disableRef > 0;

    /// <summary>Since it was last hurt; the largest number when something else changed its health.</summary>
    public float TimeSinceHit => _lastHealthDelta.IsSet && _lastHealthDelta.Value < 0 ? _lastHealthDelta.TimeSinceEvent : float.MaxValue;

    /// <summary>On free ground it costs as much as in the turret store of that base, and before it lies over any, of the base that is looked at.</summary>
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

    /// <summary>The level that a copy begins at, without telling anybody.</summary>
    protected void StartAtLevel(int level) => _selfLevel = level;

    /// <summary>Nothing without a kind, or below level 0.</summary>
    public TurretType.LevelConfiguration GetLevelConfiguration()
    {
        if (Type is not { LevelConfigs.Count: > 0 } type || _selfLevel < 0)
            return default;
        if (_selfLevel >= type.LevelConfigs.Count)
            _selfLevel = type.LevelConfigs.Count - 1;
        return type.LevelConfigs[_selfLevel];
    }

    /// <summary>Shows the parts that belong to its level.</summary>
    public void NotifyStatChange()
    {
        var level = Type is { } type && _selfLevel >= type.LevelCount ? type.LevelCount - 1 : _selfLevel;
        Show(RangeParts, level);
        Show(DamageParts, level);
    }

    /// <summary>While anybody disables it, it neither shoots nor earns.</summary>
    public void RegisterDisable(bool disable) => _disableRef += disable ? 1 : -1;

    public void IssueDamage(in DamageEvent damage) => DeltaHitPoints(-damage.Damage);

    public Hostilities GetHostility(Component? source) => source switch
    {
        ESoldier => IsHostile ? Hostilities.Hostile : Hostilities.Friendly,
        EBuilding building => building.IsHostile != IsHostile ? Hostilities.Hostile : Hostilities.Friendly,
        Zombies.ZSystem => IsHostile ? Hostilities.Friendly : Hostilities.Hostile,
        _ => Hostilities.Indifferent,
    };

    /// <summary>Its own level; what else there is to a turret follows from that.</summary>
    public virtual void Serialize(JBScope scope)
    {
        if (!scope.CanReadOrWrite(sizeof(int)))
            return;
        var level = _selfLevel;
        scope.Serialize(ref level);
        if (level != _selfLevel)
            SetSelfLevel(Math.Max(-1, level));
    }

    /// <summary>Turrets are not selected: a tap goes to their slot.</summary>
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
