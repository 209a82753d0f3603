using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Menus;

namespace Kelmora.Bases;

/// <summary>A building of a base. It finds what powers it, draws its supply while it has power, and knows what it costs.</summary>
public partial class EBuilding : ESlottable, IEntityCustomUI, IEntityBounds, IEntityTyped, IEntityStructureState, IEntityNotifyBaseState,
    IEntitySelectable, IEntityNotifyUIActive, IEntityOnPowered, IEntityModifyTier
{
    public BuildingType? Type;

    /// <summary>Invites to look; hidden while the panel is open.</summary>
    public SceneObject? InteractParticles;

    /// <summary>Shown in place of the panel that its kind has.</summary>
    public CrossSceneReference<UICommandPanel>? BuildingUIOverride;

    private IPoweredSource? _poweredSource;
    private EBuildingConstruction? _site;
    private TimedEvent _isPowered;
    private TimedEvent _isHostile;

    public event Action<IEntityStructureState>? OnStateChanged;

    /// <summary>It has just done what it is for: paid, sold, polished.</summary>
    public event Action? OnWorked;

    EntityType? IEntityTyped.Type => EntityType;

    public string[]? Keywords => Type?.Keywords;
    public virtual Rect LocalBounds => Type?.Bounds ?? default;
    public virtual bool IsPowered => _isPowered;
    public virtual bool IsHostile => _isHostile;
    public float TimeSincePowered => _isPowered.TimeSinceEvent;

    /// <summary>The free ground it stands on; none in a slot.</summary>
    public BaseBuildArea? BuildArea => Container as BaseBuildArea;

    /// <summary>The moment in which its power last came or went.</summary>
    protected float PowerTime => _isPowered.EventTime;

    /// <summary>What others take for its kind.</summary>
    protected virtual EntityType? EntityType => Type;

    /// <summary>Joins its base and finds what powers it, going up through its containers.</summary>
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

    /// <summary>Kinds that work only with power act here on its coming and going.</summary>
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

    /// <summary>It is being built at a site, or stands by itself again.</summary>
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
