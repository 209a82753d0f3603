using Kelmora.Engine.Graphics;
using Kelmora.Engine.Particles;
using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Mathematics;
using Kelmora.Rendering;

namespace Kelmora.Bases;

/// <summary>
/// A building site. It holds the unfinished building, drawn as a hologram, until its build points are full. Then the building
/// takes the place of the site.
/// </summary>
public partial class EBuildingConstruction : EBuilding, IEntityConstructable, IEntityContainer, IEntityHitPoints, ISerializable, IInvokable
{
    private static readonly Vector3 BarOffset = new(0, 3.4f, 0);

    public StructureConstruction Construction = new();

    /// <summary>Build points that are added each second while there is power; 0 when only soldiers build.</summary>
    public float AutoConstructRate = 1;

    public Material? HologramMaterial;

    /// <summary>Particles where a building site appears.</summary>
    public ParticleSystem? BeginParticlesTemplate;

    /// <summary>Particles where a building is finished.</summary>
    public ParticleSystem? CompleteParticlesTemplate;

    public AudioClipBundle? SoundConstruction;
    public AudioClipBundle? SoundComplete;

    private ConstructionVisuals _constructVisuals;
    private InstancedBatch<HealthbarMesh.Instance>.Reference _healthBar = InstancedBatch<HealthbarMesh.Instance>.Reference.Invalid;
    private ConstructionAutoBuild? _autoBuild;

    /// <summary>The building that is being built. It has no container yet.</summary>
    public EBuilding? Instance { get; private set; }

    StructureConstruction IEntityConstructable.Construction => Construction;
    bool IEntityContainer.IsRegistered => false;

    public int HitPoints => Construction.BuildPoints;
    public int MaxHitPoints => Construction.TotalBuildPoints;
    public override Rect LocalBounds => Instance?.Type?.Bounds ?? base.LocalBounds;

    protected override EntityType? EntityType => Instance?.Type ?? Type;

    void IEntityContainer.RegisterEntity(MonoEntity entity, bool enable) { }

    public static EBuildingConstruction BeginConstruct(EBuildingConstruction template, ESlotBase slot, EBuilding building)
    {
        var site = MonoEntityExt.Create(template, slot, slot.GetPivot());
        site.CreateInstance(building);
        return site;
    }

    public EBuilding CreateInstance(EBuilding template)
    {
        var building = MonoEntityExt.CreateUncontainedDisabled(template, Transform.Parent, Transform);
        building.SceneObject.Active = true;
        InitialiseInstance(building);
        return building;
    }

    /// <summary>Sets the building that is built here, and moves the site to the building's place.</summary>
    public void InitialiseInstance(EBuilding building)
    {
        if (IsPowered)
            Instance?.UpdateSupplyUsage(Play, false);
        SetMaterialOverride(false);
        Instance?.SetSite(null);
        Instance = building;
        building.SetSite(this);
        Transform.Position = building.Transform.Position;
        Transform.Rotation = building.Transform.Rotation;
        Construction.Initialise(this, BuildStates.Unbuilt);
        if (Container is not null)
            SetMaterialOverride(true);
        if (IsPowered)
            Instance.UpdateSupplyUsage(Play, true);
    }

    /// <summary>Starts or stops the building work with the power. The unfinished building already uses its supply.</summary>
    public override void UpdateBuildingState()
    {
        var wasPowered = IsPowered;
        base.UpdateBuildingState();
        if (IsPowered != wasPowered)
            Instance?.UpdateSupplyUsage(Play, IsPowered);
        if (IsPowered && AutoConstructRate != 0)
            (_autoBuild ??= new ConstructionAutoBuild(this)).SetIsUpdatable(true);
        else
            _autoBuild?.SetIsUpdatable(false);
    }

    public override void SetContainer(IEntityContainer? container)
    {
        if (World is { } left)
        {
            if (Play is { IsForeground: true })
                left.Effects?.SpawnParticleAt(CompleteParticlesTemplate, Position);
            _healthBar.Dispose();
            SetMaterialOverride(false);
        }
        base.SetContainer(container);
        if (World is not { } joined)
            return;
        SetMaterialOverride(true);
        if (Play is { IsForeground: true })
            joined.Effects?.SpawnParticleAt(BeginParticlesTemplate, Position);
    }

    public override void DestroySelf()
    {
        Instance?.DestroySelf();
        base.DestroySelf();
    }

    public override bool IsSelectable(UXEntitySelectInteraction? select, Performance? performance) => IsRegistered && Instance is not ECrate;

    /// <summary>Lets time pass for this site alone.</summary>
    public void ForceStep(in WorldTime time) => _autoBuild?.Step(time);

    /// <summary>Ends the work: the building takes the place of the site.</summary>
    public void ForceCompleteConstruction()
    {
        if (Instance is not { } building)
            return;
        if (Play is { IsForeground: true })
            SoundComplete.Begin().SetPosition(Position).Play();
        var (container, world) = (Container, World);
        SetContainer(null);
        Instance = null;
        building.SetSite(null);
        building.SetContainer(container);
        world?.Selection?.Substitute(this, building);
        (building as IConstructionCallback)?.NotifyConstructed();
        DestroySelf();
    }

    /// <summary>
    /// Saves the kind that is being built, then that building's own record. When it is read, the building starts anew.
    /// </summary>
    public void Serialize(JBScope scope)
    {
        var id = Instance?.Type?.FileId ?? "";
        scope.Serialize(ref id);
        if (scope.IsReading)
        {
            if (!FileIdExt.IsValidId(id))
                Log.Error("Construction has no valid instance", this);
            else if (Play?.AllStructures?.FindByFileId(id) is { } template)
                CreateInstance(template);
            else
                Log.Error($"Failed to find prefab for {id}", this);
        }
        (Instance as ISerializable)?.Serialize(scope);
    }

    /// <summary>Finishes a site whose points are full, without waiting for a soldier to add one more.</summary>
    void IInvokable.OnInvoke()
    {
        if (this.IsAlive() && Construction.IsComplete)
            ForceCompleteConstruction();
    }

    protected override void OnCreate()
    {
        Construction.OnBuildPointsChanged += NotifyBuildPointsChanged;
        Construction.OnBuildStateChanged += state =>
        {
            if (state == BuildStates.Built)
                Play?.Invokables.RequieInvoke(this);
        };
    }

    protected override void OnDestroy() => _autoBuild?.Dispose();

    private void NotifyBuildPointsChanged(StructureConstruction.BPChangedArgs args)
    {
        if (Construction.IsComplete)
            ForceCompleteConstruction();
        else
            SetMaterialOverride(true);
    }

    private void SetMaterialOverride(bool enable)
    {
        if (!enable)
        {
            _constructVisuals.Dispose();
            _constructVisuals = default;
            return;
        }
        if (Instance is null)
            return;
        if (!_constructVisuals.IsValid)
        {
            _constructVisuals = new ConstructionVisuals(Instance.SceneObject, HologramMaterial);
            (Instance as ICustomizeConstruction)?.ModifyConstruction(ref _constructVisuals);
        }
        _constructVisuals.SetProgress(Construction.BuildProgress);
    }
}
