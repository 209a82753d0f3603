using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>
/// A slot in which the player builds one building. It decides what fits, from which level of the base on, and at which price.
/// </summary>
public partial class ESlotBuilding : ESlotBase, IEntitySelectable, IEntityTappable, IEntityTappableCondition, IEntitySelectionRedirect,
    IRefusing, IEntityBuildState, IEntitySounds, BaseSegment.IOnLevel, ISerializable
{
    private const int NoLevelRequired = -1;

    /// <summary>Buildings with one of these keywords may stand here, besides those that can be built here.</summary>
    public string[] KeywordWhitelist = [];

    /// <summary>The templates of the buildings that can be built here. Methods that get no template use the first.</summary>
    public EBuilding[] Buildables = [];

    /// <summary>The price of any building here, in place of the price of its kind; none to use that.</summary>
    public ResourceSet CostOverride;

    /// <summary>The rubble in the empty slot; its children are the pieces.</summary>
    public Transform? Rubble;

    /// <summary>More rubble, which appears in the empty slot once the slot can be used.</summary>
    public Transform? ConstructionRubble;

    /// <summary>The site that stands here while a building is built; null when buildings are complete at once.</summary>
    public EBuildingConstruction? ConstructionTemplate;

    public SlotFlags Flags = SlotFlags.EnableIcon;

    /// <summary>The power level that the base needs before the slot can be used; -1 for none.</summary>
    public int RequiredBaseLevel = NoLevelRequired;

    /// <summary>The factor on the price of buildings and their levels in this slot.</summary>
    public float CostMultiplier = 1;

    /// <summary>The factor on the income of a building in this slot. Ignored unless it is above 0.</summary>
    public float IncomeMultiplier = -1;

    private TimedEvent _available;

    /// <summary>Raised when the slot opens (true) or closes (false).</summary>
    public event Action<bool>? OnAvailable;

    [Flags]
    public enum SlotFlags
    {
        None = 0,

        /// <summary>Shows an icon to remind the player that something can be built here.</summary>
        EnableIcon = 1,
    }

    AudioClipBundle? IEntitySounds.SelectSound => Type?.Sound_Select;

    /// <summary>Whether the slot can be used, as the base last told it.</summary>
    public bool IsAvailable => RequiredBaseLevel == NoLevelRequired || _available;

    public virtual BuildStates BuildState => BoundItem switch
    {
        null => BuildStates.Unbuilt,
        EBuildingConstruction site => site.Construction.BuildState,
        _ => BuildStates.Built,
    };

    /// <summary>Whether the slot can be used, at the level of the base or at a given one.</summary>
    public bool GetIsAvailable(int powerOverride = -1)
    {
        if (RequiredBaseLevel == NoLevelRequired)
            return true;
        return HomeSegment is { } segment && (powerOverride == -1 ? segment.PoweredLevel : powerOverride) >= RequiredBaseLevel;
    }

    /// <summary>Accepts a building that can be built here, or that has one of the keywords.</summary>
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

    /// <summary>The base of the slot, even before the slot is registered there.</summary>
    private BaseSegment? HomeSegment => Segment ?? (Container as IEntityContainerSegmented)?.Segment;

    protected override void OnDestroy() => _rubbleUpdate?.Dispose();
}
