using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Mathematics;
using Kelmora.Rendering;
using Kelmora.Terrain;
using Kelmora.Zombies;

namespace Kelmora.Bases;

/// <summary>
/// A fence that keeps the horde out while it stands. A fence that several bases share is a gate, which opens once all of them are
/// lit.
/// </summary>
public partial class EFence : EStructure, IZombieTarget, ISerializable
{
    private const float BrokenScale = 0.8f;

    private static readonly Vector3 BarPlace = new(0, 2.4f, 0);

    /// <summary>The part of the fence that is raised, lowered and scaled.</summary>
    public Transform? Visuals;

    /// <summary>How far a gate sinks when it opens.</summary>
    public float Depth = 1;

    public BaseSegment[] BaseSegments = [];
    public NavObstacle? Obstacle;
    public AudioClipBundle? Sound_Hit;
    public AudioClipBundle? Sound_Break;

    /// <summary>True when the fence is built at once as soon as one of its bases is lit.</summary>
    public bool ForceBuildOnPower;

    [NotAuthored] public TimedEvent IsActive;

    private InstancedBatch<HealthbarMesh.Instance>.Reference _healthBar;
    private Action<BaseSegment, BaseSegment.Modes, BaseSegment.Modes>? _followMode;

    private bool IsOpen => BaseSegments.Length > 1 && Array.TrueForAll(BaseSegments, static segment => segment.IsPowered);

    /// <summary>True when one of the bases that the fence belongs to is hostile.</summary>
    public override bool IsHostile => Array.Exists(BaseSegments, static segment => segment.IsHostile);

    /// <summary>An open gate can't be tapped to build it.</summary>
    public override float GetTappableScore(UXGameInteractionDispatcher interaction, Performance performance) =>
        IsOpen ? 0 : base.GetTappableScore(interaction, performance);

    public virtual void SetIsActive(bool isActive)
    {
        if (IsActive.IsSet)
            RegisterFenceActive(false);
        IsActive.Set(isActive);
        if (isActive)
            RegisterFenceActive(true);
        if (Obstacle is not null)
            Obstacle.Enabled = isActive;
        UpdateVisuals();
    }

    /// <summary>Makes the fence a target for sleepers, or no longer.</summary>
    public virtual void RegisterFenceActive(bool enable)
    {
        if (GetWorld()?.ZombieTargetSystem is not { } targets)
            return;
        var index = targets.RegisterTarget(SceneObject.InstanceId, enable, enable ? this : null);
        if (enable && index >= 0)
            targets.SetTargetData(index, new()
            {
                Type = ZTargetSystem.TargetTypes.Fence,
                SegmentId = BaseSegments is [var first, ..] ? first.SegmentId : -1,
                Location = Position,
            });
    }

    /// <summary>Shows the fence standing, lying, or rising as it is built.</summary>
    public virtual void UpdateVisuals()
    {
        if (Visuals is null)
            return;
        var isBuilt = Construction.IsComplete;
        var scale = isBuilt ? 1 : BrokenScale;
        var height = IsOpen ? -Depth : isBuilt && !IsActive.IsSet ? -1 : Construction.BuildProgress - 1;
        Visuals.LocalPosition = Visuals.LocalPosition with { Y = height * scale };
        Visuals.LocalScale = new(scale);
    }

    public void UpdateHPBar()
    {
        if (Container is not null && HitPoints > 0)
            MonoEntityExt.UpdateHPBar(this, ref _healthBar, BarPlace);
        else
            _healthBar.Dispose();
    }

    /// <summary>Works out again whether the fence blocks the way.</summary>
    public void UpdateState()
    {
        var isWanted = Construction.IsComplete && !IsOpen;
        if (isWanted != IsActive.IsSet)
            SetIsActive(isWanted);
    }

    public virtual void TakeDamage(int amount, int zombieIndex)
    {
        if (Construction.BuildPoints <= 0)
            return;
        Construction.DeltaBuildPoints(-amount);
        (Construction.BuildPoints == 0 ? Sound_Break : Sound_Hit).Begin().SetPosition(Position).Play();
        if (Construction.BuildPoints == 0)
            Construction.SetBuildState(BuildStates.Building);
    }

    public virtual void Serialize(JBScope scope) => Construction.Serialize(scope);

    protected override void NotifyBuildPointsChanged(StructureConstruction.BPChangedArgs args)
    {
        UpdateState();
        UpdateVisuals();
        UpdateHPBar();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _followMode = NotifySegmentMode;
        foreach (var segment in BaseSegments)
        {
            segment.RegisterFence(this, true);
            segment.RegisterOnModeChanged(_followMode, true);
        }
        UpdateState();
        Construction.OnBuildStateChanged += NotifyBuildStateChanged;
    }

    protected override void OnDisable() => _healthBar.Dispose();

    protected override void OnDestroy()
    {
        foreach (var segment in BaseSegments)
            if (segment.IsAlive())
            {
                segment.OnModeChanged -= _followMode;
                segment.RegisterFence(this, false);
            }
    }

    /// <summary>The world that the fence is in. A fence may stand before it is registered there.</summary>
    protected World? GetWorld() => World ?? (BaseSegments is [var first, ..] ? first.World : null) ?? GetAbove<World>();

    private void NotifyBuildStateChanged(BuildStates state) => NotifyBuildPointsChanged(StructureConstruction.BPChangedArgs.Overwrite(HitPoints));

    private void NotifySegmentMode(BaseSegment segment, BaseSegment.Modes old, BaseSegment.Modes mode)
    {
        if (ForceBuildOnPower && BaseSegment.GetIsPowered(mode) && !BaseSegment.GetIsPowered(old))
            Construction.DeltaBuildPoints(Construction.TotalBuildPoints);
        UpdateState();
        UpdateVisuals();
    }
}
