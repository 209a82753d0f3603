using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;

namespace Kelmora.Menus;

/// <summary>
/// The panel with what can be built, in a slot or on free ground. It has two tabs, each of which may be missing: the list, and
/// the details of the chosen building. Without the second, a choice builds at once.
/// </summary>
public partial class UIBuildPanel : UICommandPanel, IBuildPanelItemSelector
{
    /// <summary>The slot to build in; null for free ground.</summary>
    [NotAuthored] public ESlotBuilding? Slot;

    /// <summary>The texts "SlotName", "ItemName", "ItemDesc", "ItemCost", "ItemSupply" and "Name".</summary>
    public DynamicText DynamicText = new();

    public UIBuildPanelFilter? FilterPanel;
    public UIBuildPanelDetails? DetailsPanel;

    /// <summary>A large card of the present list or building.</summary>
    public UIBuildPanelItem? ItemDisplay;

    public AudioClipBundle? Sound_InvalidSelection;

    private TimedEvent<UITab> _activePanel;
    private bool _isLeaving;

    /// <summary>The list that the panel shows. It holds buildings, and filters with more of them.</summary>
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

    /// <summary>Opens the panel with a list. Without a tab for lists, opens it with the first building.</summary>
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

    /// <summary>Goes from the chosen building back to the list.</summary>
    public override bool SendBack()
    {
        if (DetailsPanel is not { IsActive: true } || SelectedFilter is null)
            return base.SendBack();
        DetailsPanel.Initialise(null);
        SetActivePanel(FilterPanel);
        return true;
    }

    /// <summary>Closes the panel, but not when another one has already replaced it.</summary>
    public override void CancelDialog()
    {
        if (!_isLeaving && IsActive && ReferenceEquals(Manager?.Active, this))
            base.CancelDialog();
    }

    public override void Deactivate()
    {
        // Cancelling the placement calls back, which must not close the panel a second time.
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
