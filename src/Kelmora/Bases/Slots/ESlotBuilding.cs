using Kelmora.Foundation;
using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>Where the player builds one building.</summary>
[StandIn]
public partial class ESlotBuilding : ESlotBase, IEntityBuildState
{
    /// <summary>Keywords of what may stand here besides what can be built here.</summary>
    public string[] KeywordWhitelist = [];

    public EBuilding[] Buildables = [];

    /// <summary>The price of whatever is built here.</summary>
    public ResourceSet CostOverride;

    public Transform? Rubble;
    public Transform? ConstructionRubble;
    public EBuildingConstruction? ConstructionTemplate;
    public SlotFlags Flags = SlotFlags.EnableIcon;

    /// <summary>The power level that the base needs; -1 for none.</summary>
    public int RequiredBaseLevel = -1;

    public float CostMultiplier = 1;

    /// <summary>Above 0 it multiplies what a building here earns.</summary>
    public float IncomeMultiplier = -1;

    [Flags]
    public enum SlotFlags
    {
        None = 0,
        EnableIcon = 1,
    }

    public virtual BuildStates BuildState => BoundItem switch
    {
        null => BuildStates.Unbuilt,
        EBuildingConstruction site => site.Construction.BuildState,
        _ => BuildStates.Built,
    };

    public bool IsAvailable => GetIsAvailable();

    public bool GetIsAvailable(int powerOverride = -1) => RequiredBaseLevel == -1;

    public override bool AcceptsEntity(AcceptEntityInfo info) => false;

    public EBuilding? FindBuildableById(string? id) => Array.Find(Buildables, building => building.Type?.FileId == id);

    public bool HasKeyword(string name) => Array.IndexOf(KeywordWhitelist, name) >= 0;

    public bool HasOrContainsKeyword(string name) =>
        HasKeyword(name) || Array.Exists(Buildables, building => building.Type?.HasKeyword(name) == true);

    public bool HasFlag(SlotFlags flag) => (Flags & flag) != 0;

    public ResourceSet GetBuildingCost(EBuilding? template) => ResourceSet.None;

    /// <summary>What the player lacks to build it; none when nothing.</summary>
    public ResourceSet GetLimitingResource(EBuilding? template) => ResourceSet.None;

    public bool CanBuild(EBuilding? template) => GetIsAvailable() && GetLimitingResource(template).IsNone;

    public BuildResult AttemptBuild(EBuilding template) => BuildResult.Invalid;

    public BuildResult ForceBuild(EBuilding? template, bool enableConstruction) => BuildResult.Invalid;
}
