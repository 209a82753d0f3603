using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;

namespace Kelmora.Menus;

/// <summary>
/// What can be built, in a slot or on free ground. It holds a manager with two tabs, each of which may be missing: the list,
/// and the one that was chosen from it. Without the second, choosing is building.
/// </summary>
public partial class UIBuildPanel : UICommandPanel, IBuildPanelItemSelector
{
    /// <summary>Where it will stand; none on free ground.</summary>
    [NotAuthored] public ESlotBuilding? Slot;

    /// <summary>Shows "SlotName", "ItemName", "ItemDesc", "ItemCost", "ItemSupply" and "Name".</summary>
    public DynamicText DynamicText = new();

    public UIBuildPanelFilter? FilterPanel;
    public UIBuildPanelDetails? DetailsPanel;

    /// <summary>Shows the present list, or building, large.</summary>
    public UIBuildPanelItem? ItemDisplay;

    public AudioClipBundle? Sound_InvalidSelection;

    private TimedEvent<UITab> _activePanel;
    private bool _isLeaving;

    /// <summary>The list that it shows: of buildings, and of filters with more of them.</summary>
    public IReadOnlyList<object>? SelectedFilter => FilterPanel?.Item;

    public EBuilding? SelectedItem => DetailsPanel?.Item;

    UIPlay? IBuildPanelItemSelector.PlayUI => PlayUI;

    public virtual bool ItemSelector(object item) => true;

    public override void InitialiseAndShow(Component? component)
    {
        base.InitialiseAndShow(component);
        Slot = component as ESlotBuilding;
        if (Slot is not null)
            BeginBuild(Slot.Buildables);
        else if (Play?.BuildingTypes is { } all)
            BeginBuild(all);
    }

    /// <summary>Opens on a list. Where nothing can show one, on its first building.</summary>
    public void BeginBuild(IReadOnlyList<object> list)
    {
        while (FilterPanel is null && list.Count > 0)
        {
            if (list[0] is EBuilding building)
                BeginBuild(building);
            if (list[0] is not BuildingFilter inner)
                return;
            list = inner;
        }
        FilterPanel?.Initialise(list);
        DetailsPanel?.Initialise(null);
        if (list is BuildingFilter filter)
            ItemDisplay?.Initialise(filter);
        SetActivePanel(FilterPanel);
        NavigateToSelf();
    }

    public void BeginBuild(EBuilding building)
    {
        FilterPanel?.Initialise(null);
        DetailsPanel?.Initialise(building);
        ItemDisplay?.Initialise(building);
        SetActivePanel(DetailsPanel);
        NavigateToSelf();
    }

    /// <summary>From the chosen building back to the list.</summary>
    public override bool SendBack()
    {
        if (DetailsPanel is not { IsActive: true } || SelectedFilter is null)
            return base.SendBack();
        DetailsPanel.Initialise(null);
        SetActivePanel(FilterPanel);
        return true;
    }

    /// <summary>Leaves alone what has already taken its place.</summary>
    public override void CancelDialog()
    {
        if (!_isLeaving && IsActive && ReferenceEquals(Manager?.Active, this))
            base.CancelDialog();
    }

    public override void Deactivate()
    {
        // The placement tells its end, and that would close the panel a second time.
        _isLeaving = true;
        if (Slot is null)
            Play?.PlacementManager?.CancelPlacement();
        _isLeaving = false;
        base.Deactivate();
    }

    protected override void OnFrame() => BuildPanelTexts.Push(DynamicText, Slot, Play?.PlacementManager?.SelectedType);

    private void SetActivePanel()
    {
        if (SelectedItem is not null)
            SetActivePanel(DetailsPanel);
        else if (SelectedFilter is not null)
            SetActivePanel(FilterPanel);
        else
            CancelDialog();
    }

    private void SetActivePanel(UITab? tab)
    {
        var old = _activePanel.Value;
        if (tab is null)
        {
            _activePanel.Clear();
            old?.NavigateAway();
            return;
        }
        _activePanel.Set(tab);
        tab.NavigateToSelf();
    }
}
