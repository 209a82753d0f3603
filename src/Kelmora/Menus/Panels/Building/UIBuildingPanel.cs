using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>The panel of a building, with its texts and actions. It is also used for building sites and slots.</summary>
public partial class UIBuildingPanel : UICommandPanel
{
    // Texts are only updated after the panel has slid in.
    private const float TextDelay = 0.1f;

    /// <summary>The texts "Name", "Description", "CueDescription", "Level", "LvlCost", "SellCost" and "Stats".</summary>
    public DynamicText DynamicText = new();

    public Image? Icon;
    public Button? LevelUpButton;

    /// <summary>The button for selling. Hidden here, but used by derived panels.</summary>
    public Button? SellButton;

    public UICostButton? LevelUpCostButton;
    public UIBPanelExtra[] Extras = [];
    public AudioClipBundle? LevelUpSound;

    private bool _propertiesDirty;
    private IEntityNotifyUIActive? _told;

    /// <summary>The entity that the panel is open for.</summary>
    public Component? Component { get; set; }

    /// <summary>The name of the building; null when the entity is none.</summary>
    public string? DisplayName => (Component as EBuilding)?.Name;

    protected bool ArePropertiesPending => _propertiesDirty;

    public override void InitialiseAndShow(Component? component)
    {
        // When the slot has become a building site, the open panel stays in place.
        var isSameplace = IsActive && Component is not null && component is EBuildingConstruction { Slot: { } slot } && ReferenceEquals(slot, Component);
        Component = component;
        if (!isSameplace)
            base.InitialiseAndShow(component);
        foreach (var extra in Extras)
        {
            var applies = component is IEntityWithPanelExtra chooser ? chooser.GetAppliesTo(extra)
                : component is EBuilding building && building.HasKeyword(extra.Keyword);
            extra.SceneObject.Active = applies;
            if (applies)
                extra.Initialise(this);
        }
        _propertiesDirty = true;
        if (Manager is { } manager && !ReferenceEquals(manager.LastActive, manager.Active))
            UpdateProperties();
    }

    public override void Activate()
    {
        base.Activate();
        Tell(Component as IEntityNotifyUIActive);
    }

    public override void Deactivate()
    {
        Tell(null);
        base.Deactivate();
    }

    protected override void OnAfterFrame()
    {
        // The values of a building can change while the panel is open.
        _propertiesDirty |= IsActive && Component.IsAlive() && Pace.IsDue(this);
        if (_propertiesDirty && TimeSinceActivation > TextDelay)
            UpdateProperties();
        if (!Component.IsAlive())
        {
            if (IsActive)
                NavigateAway();
            return;
        }
        var price = GetLevelUpPrice();
        if (LevelUpButton is not null)
            LevelUpButton.SceneObject.Active = !price.IsNone;
        LevelUpCostButton?.UpdateWithCost(price, unavailable: false);
        if (Component is IEntityLevelable levelable)
        {
            DynamicText.SetDynamic("Level", levelable.Level + 2, NumberFormat.Clicker);
            DynamicText.SetDynamic("LvlCost", price);
        }
        if (SellButton is not null)
            SellButton.SceneObject.Active = false;
        DynamicText.Push();
    }

    internal ResourceSet GetLevelUpPrice() => (Component as IEntityLevelable)?.GetLevelUpCost() ?? ResourceSet.None;

    /// <summary>Tells an entity that its panel is open, and the one before it that its panel has closed.</summary>
    private void Tell(IEntityNotifyUIActive? entity)
    {
        if (_told is Component old && old.IsAlive())
            _told.NotifyUIActive(this, false);
        _told = entity;
        if (entity is Component { } next && next.IsAlive())
            entity.NotifyUIActive(this, true);
    }
}
