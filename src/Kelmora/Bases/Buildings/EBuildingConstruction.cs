using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Rendering;

namespace Kelmora.Bases;

/// <summary>Stands where something is being built, and holds it until it is done.</summary>
[StandIn]
public partial class EBuildingConstruction : EBuilding, IEntityConstructable, IEntityContainer, IEntityHitPoints, ISerializable
{
    public StructureConstruction Construction = new();

    /// <summary>Build points a second while there is power; 0 leaves it to the soldiers.</summary>
    public float AutoConstructRate = 1;

    public Material? HologramMaterial;
    public AudioClipBundle? SoundConstruction;
    public AudioClipBundle? SoundComplete;

    public EBuilding? Instance { get; set; }

    StructureConstruction IEntityConstructable.Construction => Construction;
    bool IEntityContainer.IsRegistered => false;

    public int HitPoints => Construction.BuildPoints;
    public int MaxHitPoints => Construction.TotalBuildPoints;

    void IEntityContainer.RegisterEntity(MonoEntity entity, bool enable) { }

    public static EBuildingConstruction BeginConstruct(EBuildingConstruction template, ESlotBase slot, EBuilding building)
    {
        var site = MonoEntityExt.Create(template, slot, slot.GetPivot());
        site.CreateInstance(building);
        return site;
    }

    public virtual EBuilding CreateInstance(EBuilding template) => template;

    /// <summary>Takes in what is to be built here.</summary>
    public virtual void InitialiseInstance(EBuilding building) => Instance = building;

    public virtual void ForceStep(in WorldTime time) { }
    public virtual void ForceCompleteConstruction() { }
    public virtual void Serialize(JBScope scope) { }
}
