using Kelmora.Foundation;
using Kelmora.Rendering;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Bases;

/// <summary>Aims at what comes near its base, shoots, and earns; two equal ones fuse into a stronger one.</summary>
[StandIn]
public class ETurret : EBuilding, IEntityLevel, IEntitySetLevel, IEntityIncome, IEntityHitPoints, IEntityHostility, ISerializable, ISystemUpdatable
{
    public Transform? AimPivot;
    public Transform[] YawPivots = [];
    public Transform[] PitchPivots = [];
    public ShootEffect? ShootEffect;
    public float ShootInterval = 1;
    public int Burst = 1;
    public float BurstInterval = 0.1f;
    public int InteractionMask;
    public Vector2 IdleLookBias = new(0, 0.5f);

    [Authored] protected int selfLevel;

    public new TurretType? Type
    {
        get => base.Type as TurretType;
        set => base.Type = value;
    }

    public int SelfLevel => selfLevel;
    public int Level => selfLevel;

    /// <summary>On the scale that all turrets share.</summary>
    public int GlobalLevel => selfLevel + (Type?.BaseLevel ?? 0);

    public int HitPoints { get; protected set; } = 10;
    public int MaxHitPoints => 10;

    public virtual void SetSelfLevel(int level) => selfLevel = level;
    public TurretType.LevelConfiguration GetLevelConfiguration() => Type?.GetLevelConfig(selfLevel) ?? default;
    public ResourceSet GetIncomePerMinute() => ResourceSet.None;
    public bool CanFuseWith(MonoEntity? other) => false;
    public void RegisterDisable(bool disable) { }
    public virtual Hostilities GetHostility(Component? source) => Hostilities.Indifferent;
    public virtual void Serialize(JBScope scope) { }
    public virtual void Step(in WorldTime time) { }
}
