using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Mathematics;
using Kelmora.Rendering;
using Kelmora.Terrain;
using Kelmora.Zombies;

namespace Kelmora.Bases;

/// <summary>
/// Keeps the horde out for as long as it stands. One that several bases share is a gate: it opens once all of them are lit.
/// </summary>
public partial class EFence : EStructure, IZombieTarget, ISerializable
{
    private const float BrokenScale = 0.8f;

    private static readonly Vector3 BarPlace = new(0, 1.8f, 0);

    /// <summary>Raised, lowered and scaled.</summary>
    public Transform? Visuals;

    /// <summary>How far it sinks when it stands open.</summary>
    public float Depth = 1;

    public BaseSegment[] BaseSegments = [];
    public NavObstacle? Obstacle;
    public AudioClipBundle? Sound_Hit;
    public AudioClipBundle? Sound_Break;

    /// <summary>Stands at once when one of its bases is lit.</summary>
    public bool ForceBuildOnPower;

    [NotAuthored] public TimedEvent IsActive;

    private InstancedBatch<HealthbarMesh.Instance>.Reference _healthBar;
    private Action<BaseSegment, BaseSegment.Modes, BaseSegment.Modes>? _followMode;

    private bool IsOpen => BaseSegments.Length > 1 && Array.TrueForAll(BaseSegments, static segment => segment.IsPowered);

    /// <summary>It belongs to its bases, and lies in none.</summary>
    public override bool IsHostile => Array.Exists(BaseSegments, static segment => segment.IsHostile);

    /// <summary>Nobody builds what stands open.</summary>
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

    /// <summary>Lets zombies go for it, or forget it.</summary>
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

    /// <summary>Stands, lies, or rises as it is built.</summary>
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
        if (Container is not null)
            MonoEntityExt.UpdateHPBar(this, ref _healthBar, BarPlace);
    }

    /// <summary>Looks again whether it is in the way.</summary>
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

    /// <summary>A fence may stand before anybody has brought it into the world.</summary>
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
