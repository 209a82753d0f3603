using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>What a building is, and what can be done with it. It serves for a site and for a slot as well.</summary>
public partial class UIBuildingPanel : UICommandPanel
{
    // Until the panel has slid in, nobody reads it: the texts may wait.
    private const float TextDelay = 0.1f;

    /// <summary>Shows "Name", "Description", "CueDescription", "Level", "LvlCost", "SellCost" and "Stats".</summary>
    public DynamicText DynamicText = new();

    public Image? Icon;
    public Button? LevelUpButton;

    /// <summary>For kinds of panels that sell; this one hides it.</summary>
    public Button? SellButton;

    public UICostButton? LevelUpCostButton;
    public UIBPanelExtra[] Extras = [];
    public AudioClipBundle? LevelUpSound;

    private bool _propertiesDirty;
    private IEntityNotifyUIActive? _told;

    /// <summary>What it is open for.</summary>
    public Component? Component { get; set; }

    /// <summary>None for what is no building.</summary>
    public string? DisplayName => (Component as EBuilding)?.Name;

    protected bool ArePropertiesPending => _propertiesDirty;

    public override void InitialiseAndShow(Component? component)
    {
        // The slot has become a site under the open panel.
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
        // What a building pays may change under the open page.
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

    /// <summary>Whoever heard that the panel is open for him hears of its end, whatever it shows by then.</summary>
    private void Tell(IEntityNotifyUIActive? entity)
    {
        if (_told is Component old && old.IsAlive())
            _told.NotifyUIActive(this, false);
        _told = entity;
        if (entity is Component { } next && next.IsAlive())
            entity.NotifyUIActive(this, true);
    }
}
