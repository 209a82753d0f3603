using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;

namespace Kelmora.Menus;

/// <summary>The list of a <see cref="UIBuildPanel"/>, with a card for each unlocked building and for each filter.</summary>
public class UIBuildPanelFilter : UIBuildPanelTab, IBuildPanelItemSelector
{
    private const float PopRate = 4;
    private const float PopPower = 6;

    /// <summary>The card with the name and icon of the list.</summary>
    public UIBuildPanelItem? ItemDetails;

    /// <summary>The frame around the card of the building that is being placed.</summary>
    public UIBuildPanel_Selection? SelectedDisplay;

    public UIBuildPanelDetails? DetailsUI;
    public UIBuildPanelItem? ItemPrefab;

    /// <summary>The list that opens at the card of a filter.</summary>
    public UIBuildPanelFilter? SubItems;

    private readonly List<UIBuildPanelItem> _items = [];
    private readonly Func<object, bool> _selector;

    public UIBuildPanelFilter() => _selector = ItemSelector;

    public UIBuildPanel? BuildPanelUI { get; private set; }
    public virtual IReadOnlyList<object>? Item { get; private set; }

    UIPlay? IBuildPanelItemSelector.PlayUI => PlayUI;

    public virtual void Initialise(IReadOnlyList<object>? list)
    {
        Item = list;
        if (ItemDetails is not null && list is BuildingFilter filter)
            ItemDetails.Initialise(filter);
        else if (ItemDetails is not null)
            Log.Error($"{Name} expected a building filter");
        RefreshItems();
    }

    public virtual bool ItemSelector(object item) =>
        (item as IEntityTyped)?.Type is not { } type
            || (type is BuildingType { IsUnlocked: true } || Play?.PlayRegistry?.GetIsUnlocked(type) == true) && !IsPriceless(item);

    public virtual void SelectItem(UIBuildPanelItem? item)
    {
        if (SubItems is not null)
        {
            var filter = item?.Item as BuildingFilter;
            var isSecondTap = SubItems.IsActive && filter is not null && ReferenceEquals(SubItems.Item, filter);
            CloseSubItems();
            if (isSecondTap)
                return;
            if (filter is not null)
            {
                SubItems.Initialise(filter);
                SubItems.NavigateToSelf();
                SubItems.Transform.Position = item!.Transform.Position;
            }
        }
        BuildPanelUI?.SelectItem(item);
    }

    public override void Deactivate()
    {
        CloseSubItems();
        base.Deactivate();
    }

    public override void Disable()
    {
        CloseSubItems();
        base.Disable();
    }

    protected override void OnCreate() => BuildPanelUI = GetAbove<UIBuildPanel>();

    protected override void OnFrame() => RefreshItems();

    protected override void OnAfterFrame()
    {
        if (SelectedDisplay is not null)
            SelectedDisplay.UpdateForRect(FindSelected()?.Transform as Engine.Interface.RectTransform);
        if (SubItems is { IsActive: true })
            SubItems.Transform.LocalScale = new(Easing.PowerOut(0, 1, PopPower, Scalar.Clamp01(PopRate * SubItems.TimeSinceActivation)));
    }

    /// <summary>
    /// Whether a building has no price on free ground. Such buildings have to be won or fused, and would be free here.
    /// </summary>
    private bool IsPriceless(object item) => BuildPanelUI is { Slot: null } && item is EBuilding building && building.GetTemplateCost(null).IsNone;

    private void RefreshItems()
    {
        if (ItemPrefab is not null)
            UIListItems.RefreshList(_items, Item, ItemPrefab, _selector);
    }

    private UIBuildPanelItem? FindSelected()
    {
        if (Play?.PlacementManager?.SelectedType is { } selected)
            foreach (var item in _items)
                if (ReferenceEquals(item.Item, selected))
                    return item;
        return null;
    }

    private void CloseSubItems()
    {
        if (SubItems is { IsActive: true })
            SubItems.NavigateAway();
    }
}
