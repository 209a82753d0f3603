using Kelmora.Foundation;
using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>One base of the chain: a place that can be woken, held and built in.</summary>
[StandIn]
public partial class BaseSegment : Component, IEntityContainerSegmented, IFileId
{
    public string? FileId;

    /// <summary>What stands in the base.</summary>
    public readonly List<MonoEntity> Structures = [];

    /// <summary>Where something can be built.</summary>
    public readonly List<MonoEntity> Slots = [];

    /// <summary>How many turrets were fused here.</summary>
    public int TurretFuseCount;

    /// <summary>What it earns while it is held.</summary>
    public ResourceSet IncomePerMinute;

    /// <summary>The minutes of an absence that it earns for.</summary>
    public float IdleIncomeDurationMin = 120;

    /// <summary>The ground around its middle that belongs to it.</summary>
    public float Radius = 20;

    [Authored] private Modes _mode;

    /// <summary>Told of the base, its old mode and its new one.</summary>
    public event Action<BaseSegment, Modes, Modes>? OnModeChanged;

    public enum Modes
    {
        None = 0,
        Disabled = 1,
        Triggered = 2,
        Activated = 3,
        Hostile = 4,
    }

    string? IFileId.FileId => FileId;

    public World? World { get; private set; }
    public IEntityContainer? Container => World;
    public bool IsRegistered => World is not null;
    public BaseSegment Segment => this;

    public Modes Mode
    {
        get => _mode;
        set
        {
            if (_mode == value)
                return;
            var old = _mode;
            _mode = value;
            if (GetIsPowered(value) != GetIsPowered(old))
                RegisterIncome(GetIsPowered(value));
            OnModeChanged?.Invoke(this, old, value);
            World?.NotifyStateChanged(this, old, value);
        }
    }

    public bool IsActivated => GetIsPowered(Mode);

    public static bool GetIsPowered(Modes mode) => mode == Modes.Activated;

    public virtual ResourceSet GetIncomePerMinute() => IsActivated ? IncomePerMinute : ResourceSet.None;
    public virtual bool GetAcceptsTurret(ETurret turret) => IsActivated;

    /// <summary>Whether the point lies in the base.</summary>
    public virtual bool Contains(Vector3 position) =>
        Vector2.Distance(new(position.X, position.Z), new(Transform.Position.X, Transform.Position.Z)) < Radius;

    public virtual void RegisterEntity(MonoEntity entity, bool enable)
    {
        if (entity is EBuilding)
            Structures.AddRemove(entity, enable);
        World?.RegisterEntity(entity, enable);
    }

    internal void Bind(World? world)
    {
        World = world;
        if (IsActivated)
            RegisterIncome(true);
    }

    private void RegisterIncome(bool enable)
    {
        if (!IncomePerMinute.IsNone)
            World?.PassiveIncome?.RegisterIncomePerMinute(this, IncomePerMinute, enable);
    }
}
