using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>Where the player builds one building: what fits, from which level of the base on, and at which price.</summary>
public partial class ESlotBuilding : ESlotBase, IEntitySelectable, IEntityTappable, IEntityTappableCondition, IEntitySelectionRedirect,
    IRefusing, IEntityBuildState, BaseSegment.IOnLevel, ISerializable
{
    private const int NoLevelRequired = -1;

    /// <summary>Keywords of what may stand here besides what can be built here.</summary>
    public string[] KeywordWhitelist = [];

    /// <summary>Templates; questions without one mean the first.</summary>
    public EBuilding[] Buildables = [];

    /// <summary>The price of whatever is built here, in place of what its kind says.</summary>
    public ResourceSet CostOverride;

    /// <summary>Lies in the empty slot, piece by piece.</summary>
    public Transform? Rubble;

    /// <summary>Lies there as well once the slot can be used.</summary>
    public Transform? ConstructionRubble;

    /// <summary>Stands here while something is being built; without one it is there at once.</summary>
    public EBuildingConstruction? ConstructionTemplate;

    public SlotFlags Flags = SlotFlags.EnableIcon;

    /// <summary>The power level that the base needs; -1 for none.</summary>
    public int RequiredBaseLevel = NoLevelRequired;

    /// <summary>The factor on what buildings and their levels cost here.</summary>
    public float CostMultiplier = 1;

    /// <summary>The factor on what a building earns here, when it is above 0.</summary>
    public float IncomeMultiplier = -1;

    private TimedEvent _available;

    /// <summary>Told when the slot opens and closes.</summary>
    public event Action<bool>? OnAvailable;

    [Flags]
    public enum SlotFlags
    {
        None = 0,

        /// <summary>The player is reminded that something could be built here.</summary>
        EnableIcon = 1,
    }

    /// <summary>As last told by the base.</summary>
    public bool IsAvailable => RequiredBaseLevel == NoLevelRequired || _available;

    public virtual BuildStates BuildState => BoundItem switch
    {
        null => BuildStates.Unbuilt,
        EBuildingConstruction site => site.Construction.BuildState,
        _ => BuildStates.Built,
    };

    /// <summary>At the level of the base, or at another.</summary>
    public bool GetIsAvailable(int powerOverride = -1)
    {
        if (RequiredBaseLevel == NoLevelRequired)
            return true;
        return HomeSegment is { } segment && (powerOverride == -1 ? segment.PoweredLevel : powerOverride) >= RequiredBaseLevel;
    }

    /// <summary>What can be built here, and what carries one of the keywords.</summary>
    public override bool AcceptsEntity(AcceptEntityInfo info)
    {
        if (info.Entity is not EBuilding building || !GetIsAvailable(info.PowerOverride))
            return false;
        foreach (var buildable in Buildables)
            if (ReferenceEquals(buildable, building) || ReferenceEquals(buildable, building.Template))
                return true;
        foreach (var keyword in building.Keywords ?? [])
            if (HasKeyword(keyword))
                return true;
        return false;
    }

    public EBuilding? FindBuildableById(string? id) => Array.Find(Buildables, building => building.Type?.FileId == id);

    public bool HasKeyword(string name) => Array.IndexOf(KeywordWhitelist, name) >= 0;

    public bool HasOrContainsKeyword(string name) =>
        HasKeyword(name) || Array.Exists(Buildables, building => building.Type?.HasKeyword(name) == true);

    public bool HasFlag(SlotFlags flag) => (Flags & flag) != 0;

    public override void SetContainer(IEntityContainer? container)
    {
        if (ReferenceEquals(container, Container))
            return;
        if (RequiredBaseLevel != NoLevelRequired)
            HomeSegment?.RegisterOnPoweredLevel(this, false);
        base.SetContainer(container);
        if (RequiredBaseLevel != NoLevelRequired)
            HomeSegment?.RegisterOnPoweredLevel(this, true);
    }

    public override void RegisterSelf(bool enable)
    {
        base.RegisterSelf(enable);
        if (enable)
            UpdateRubble(LongAgo);
    }

    public virtual void NotifySegmentLevel(BaseSegment segment, int olevel, int nlevel)
    {
        var isAvailable = GetIsAvailable();
        if (_available.SetChecked(isAvailable))
            OnAvailable.Each(listener => listener(isAvailable));
        if (!HasBoundItem && ConstructionRubble.IsAlive() && ConstructionRubble.SceneObject.Active != isAvailable)
            RequireUpdate();
    }

    /// <summary>The base it lies in, also before it is registered there.</summary>
    private BaseSegment? HomeSegment => Segment ?? (Container as IEntityContainerSegmented)?.Segment;

    protected override void OnDestroy() => _rubbleUpdate?.Dispose();
}
