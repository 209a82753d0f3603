/*
 * Shows one building or one filter as a card and passes the choice of it on to the
 * IBuildPanelItemSelector above. The typed Initialise overloads end in Show, which stores the
 * item, resets the texts and activates the card. The selection, the tooltip and the update in each
 * frame then work with that stored item. GetIsEnabled checks it against the mission's whitelist,
 * and decides both how the card looks and whether Select does anything.
 */
using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Hud;

namespace Kelmora.Menus;

/// <summary>The card of a building, or of a filter with more buildings.</summary>
public partial class UIBuildPanelItem : Component, IUIItem<object>, IPointerEnterHandler, IPointerExitHandler
{
    /// <summary>The texts "Name", "Description" and "Cost".</summary>
    public DynamicText DynamicText = new();

    public Image? Icon;
    public ColourSet? Icon_Colors;
    public Image? IconFrame;
    public ColourSet? IconFrame_Colors;
    public Button? Button;
    public UIResourceDisplay? CostDisplay;
    public UIResourceDisplay? SupplyCostDisplay;

    /// <summary>True to show the icon for the building grid, when the building has one.</summary>
    public bool UseBuildGrid;

    public bool EnableToolTip = true;

    private object? _item;
    /// <summary>
    /// Remembers that this card opened a tooltip, so that it closes only its own.
    /// </summary>
    private bool _isShowingTT;
    private IBuildPanelItemSelector? _selectorUI;
    private UIBuildPanel? _buildPanel;

    /// <summary>
    /// Null until Initialise has run, although the type doesn't say so.
    /// </summary>
    public object Item => _item!;
    /// <summary>
    /// Looked up on first use and then kept. While nothing is found, the next access searches
    /// again.
    /// </summary>
    public IBuildPanelItemSelector? SelectorUI => _selectorUI ??= GetAbove<IBuildPanelItemSelector>();

    private static List<string>? Whitelist => Game.Instance?.Coordinator?.BuildingWhitelist;

    public void Initialise(object item)
    {
        // Inside the cases the variables have their exact types, so the calls reach the overloads
        // below and don't come back here. Null matches neither case and throws.
        switch (item)
        {
            case EBuilding building:
                Initialise(building);
                break;
            case BuildingFilter filter:
                Initialise(filter);
                break;
            default:
                throw new NotImplementedException($"{item} cannot be built.");
        }
    }

    public void Initialise(BuildingFilter filter) => Show(filter, filter.Name, "", filter.Icon);

    public void Initialise(EBuilding building)
    {
        var type = building.Type;
        Show(building, type?.Name ?? "", type?.Description ?? "", (UseBuildGrid ? type?.BuildGridIcon : null) ?? type?.Icon);
    }

    public void Select()
    {
        // Asks again instead of relying on the button, whose state is refreshed only after each
        // frame.
        if (GetIsEnabled())
            SelectorUI?.SelectItem(this);
    }

    void IPointerEnterHandler.OnPointerEnter(PointerEvent pointer)
    {
        if (EnableToolTip)
            RegisterTooltip(true);
    }

    void IPointerExitHandler.OnPointerExit(PointerEvent pointer) => RegisterTooltip(false);

    /// <summary>Whether the card can be chosen. A mission may allow only some kinds of buildings.</summary>
    public bool GetIsEnabled() => Whitelist is not { Count: > 0 } list || _item switch
    {
        EBuilding building => IsListed(list, building),
        BuildingFilter filter => IsAnyListed(list, filter),
        _ => false,
    };

    protected override void OnCreate() => _buildPanel = GetAbove<UIBuildPanel>();

    protected override void OnDisable()
    {
        // Closes the tooltip together with the card, as the pointer may still be over it.
        if (_isShowingTT)
            RegisterTooltip(false);
    }

    private static bool IsListed(List<string> keywords, EBuilding building)
    {
        // One match is enough: with two keywords in the list, a building that has either of them
        // can be chosen.
        foreach (var keyword in keywords)
            if (building.Type?.HasKeyword(keyword) == true)
                return true;
        return false;
    }

    private static bool IsAnyListed(List<string> keywords, BuildingFilter filter)
    {
        // A filter stays open to the player as long as at least one of its buildings is listed.
        foreach (var building in filter)
            if (IsListed(keywords, building))
                return true;
        return false;
    }

    private void Show(object shown, string name, string description, Sprite? icon)
    {
        _item = shown;
        // Clears the price of the previous item. ShowCost fills it in again for a building, while
        // a filter shows its count in CostDisplay and leaves this text blank.
        DynamicText.SetDynamic("Cost", "");
        DynamicText.SetDynamic("Name", name);
        DynamicText.SetDynamic("Description", description);
        DynamicText.Push();
        if (Icon is not null)
            Icon.Sprite = icon;
        SceneObject.Active = true;
    }

    private void RegisterTooltip(bool show)
    {
        // Filters have no tooltip. A request to hide is dropped unless this card has shown one, so
        // that leaving it doesn't close the tooltip of another card.
        if (_item is BuildingFilter or null || !show && !_isShowingTT)
            return;
        _isShowingTT = show && IsLive;
        SelectorUI?.PlayUI?.ToggleToolTip(_item, Transform, show);
    }
}
