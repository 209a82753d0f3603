using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Menus;

namespace Kelmora.Bases;

/// <summary>A building of a base. It finds its source of power, uses supply while it has power, and knows its price.</summary>
public partial class EBuilding : ESlottable, IEntityCustomUI, IEntityBounds, IEntityTyped, IEntityStructureState, IEntityNotifyBaseState,
    IEntitySelectable, IEntityNotifyUIActive, IEntityOnPowered, IEntityModifyTier
{
    public BuildingType? Type;

    /// <summary>Particles that draw attention to the building; hidden while its panel is open.</summary>
    public SceneObject? InteractParticles;

    /// <summary>The panel that opens in place of the one for this kind of building.</summary>
    public CrossSceneReference<UICommandPanel>? BuildingUIOverride;

    private IPoweredSource? _poweredSource;
    private EBuildingConstruction? _site;
    private TimedEvent _isPowered;
    private TimedEvent _isHostile;

    public event Action<IEntityStructureState>? OnStateChanged;

    /// <summary>Raised when the building has paid, sold or finished something.</summary>
    public event Action? OnWorked;

    EntityType? IEntityTyped.Type => EntityType;

    public string[]? Keywords => Type?.Keywords;
    public virtual Rect LocalBounds => Type?.Bounds ?? default;
    public virtual bool IsPowered => _isPowered;
    public virtual bool IsHostile => _isHostile;
    public float TimeSincePowered => _isPowered.TimeSinceEvent;

    /// <summary>The free ground that the building stands on; null in a slot.</summary>
    public BaseBuildArea? BuildArea => Container as BaseBuildArea;

    /// <summary>The time when the building last got or lost power.</summary>
    protected float PowerTime => _isPowered.EventTime;

    /// <summary>The kind that other code sees. A building site shows the kind that is being built.</summary>
    protected virtual EntityType? EntityType => Type;

    /// <summary>Joins the base and finds the source of power, going up through the containers.</summary>
    public override void RegisterSelf(bool enable)
    {
        var source = _poweredSource;
        if (enable)
        {
            base.RegisterSelf(true);
            _poweredSource = GetParentContainer<IPoweredSource>();
            Segment?.RegisterBuilding(this, true);
        }
        else
        {
            Segment?.RegisterBuilding(this, false);
            base.RegisterSelf(false);
            _poweredSource = null;
        }
        if (!ReferenceEquals(source, _poweredSource))
        {
            source?.RegisterOnPowered(this, false);
            _poweredSource?.RegisterOnPowered(this, true);
        }
        if (Segment is null)
            UpdateBuildingState();
    }

    public bool HasKeyword(string keyword) => Keywords is { } keywords && Array.IndexOf(keywords, keyword) >= 0;

    public virtual void NotifyBaseMode(BaseSegment.Modes oldState, BaseSegment.Modes newState) => UpdateBuildingState();
    public virtual void NotifyPowered(IPoweredSource source, bool powered) => UpdateBuildingState();

    public virtual void ComputeBuildingState(out bool powered, out bool hostile)
    {
        hostile = Segment is { Mode: BaseSegment.Modes.Hostile };
        powered = IsRegistered && (_poweredSource?.IsPowered ?? Segment is null);
    }

    /// <summary>
    /// Works out again whether the building has power and is hostile. Kinds that need power override this to start and stop.
    /// </summary>
    public virtual void UpdateBuildingState()
    {
        ComputeBuildingState(out var powered, out var hostile);
        var isPowerChanged = _isPowered.SetChecked(powered);
        if (_isHostile.SetChecked(hostile) | isPowerChanged)
            OnStateChanged.Each(listener => listener(this));
        UpdateSupplyUsage(Play, IsPowered);
        if (isPowerChanged && Keywords is { Length: > 0 } keywords)
            World?.VariablesSystem?.RegisterTags(this, keywords, powered, deregisterIfEmpty: true);
    }

    public void NotifyWorked() => OnWorked.Each(static listener => listener());

    /// <summary>Sets the site at which the building is being built; null once it stands by itself.</summary>
    internal void SetSite(EBuildingConstruction? site) => _site = site;

    public override void NotifySelected(bool selected)
    {
        base.NotifySelected(selected);
        if (selected)
            Type?.Sound_Select.PlayOrNull();
    }

    public virtual bool IsSelectable(UXEntitySelectInteraction? select, Performance? performance) => IsRegistered;

    public virtual void NotifyUIActive(UICommandPanel panel, bool active)
    {
        if (InteractParticles.IsAlive())
            InteractParticles.Active = !active;
    }

    public virtual void ApplyUIOverride(ref UICommandPanel? panel)
    {
        if (BuildingUIOverride is { IsValid: true } reference)
            panel = reference.ResolveObject();
    }
}
