/*
 * After each frame, asks GetIsEnabled whether the card can be chosen, and lets ShowCount or
 * ShowCost fill in the numbers and report whether the player can pay. The two answers together
 * pick the colours of the icon and its frame, while the button follows the first alone. The work
 * depends on _item, which Initialise sets: a card without one shows no numbers and counts as
 * affordable.
 */
using Kelmora.Bases;
using Kelmora.Hud;

namespace Kelmora.Menus;

// Updates the card in each frame, because prices and the player's money change.
public partial class UIBuildPanelItem
{
    private static readonly Color CountColor = new(0.5f, 0.6f, 1, 0.5f);
    private static readonly Color CountDisabled = new(1, 1, 1, 0.25f);

    /// <summary>
    /// Starts at -1, which no count can equal, so the first pass writes the text even for an empty
    /// filter with "x0".
    /// </summary>
    private int _shownCount = -1;
    private bool _wasEnabled;

    protected override void OnAfterFrame()
    {
        var isEnabled = GetIsEnabled();
        var isAffordable = _item switch
        {
            BuildingFilter filter => ShowCount(filter, isEnabled),
            EBuilding { Type: { } type } building when SelectorUI?.PlayUI?.Play is { } play => ShowCost(building, type, play, isEnabled),
            _ => true,
        };
        if (Button is not null)
            Button.Interactable = isEnabled;
        if (Icon is not null && Icon_Colors is not null)
            Icon.Color = Icon_Colors.GetColor(isAffordable, isEnabled);
        if (IconFrame is null)
            return;
        // Without a colour set, the frame can't show whether the price is affordable, so it is
        // only switched on or off with the card.
        if (IconFrame_Colors is not null)
            IconFrame.Color = IconFrame_Colors.GetColor(isAffordable, isEnabled);
        else
            IconFrame.Enabled = isEnabled;
    }

    private void ShowIncome(EBuildingIncome building, ESlotBase? slot)
    {
        var income = building.GetIncomePerMinute(0, slot, SelectorUI?.PlayUI?.ActiveSegment);
        // The hash of the income is kept with the text, so the string is built again only when the
        // income differs from the one shown.
        var (text, hash) = (DynamicText.GetDynamic("Description"), income.GetHashCode());
        if (!text.IsValid || text.Hash == hash)
            return;
        text.SetValue($"{building.Type?.Description}{(income.Amount > 0 ? $" <color=#DEA600>+{income}/min</color>" : "")}", hash);
        DynamicText.Push();
    }

    private bool ShowCount(BuildingFilter filter, bool isEnabled)
    {
        var count = 0;
        // A missing selector yields null, which is not false, so the buildings are then all
        // counted.
        foreach (var building in filter)
            if (SelectorUI?.ItemSelector(building) != false)
                count++;
        // The enabled state is compared as well, because the colour depends on it even when the
        // count stays the same.
        if (CostDisplay is not null && (count != _shownCount || isEnabled != _wasEnabled))
        {
            _shownCount = count;
            _wasEnabled = isEnabled;
            CostDisplay.ConfigureText($"x{count}", isEnabled ? CountColor : CountDisabled);
        }
        return true;
    }

    /// <summary>
    /// Shows the price of a building at its place, because slots have factors of their own. True when the player can pay it.
    /// </summary>
    private bool ShowCost(EBuilding building, BuildingType type, Play play, bool isEnabled)
    {
        var slot = _buildPanel?.Slot;
        var cost = building.GetTemplateCost(slot);
        var supply = type.SupplyCost;
        // On free ground there is no slot, and the supply cost of the type stands unchanged.
        slot?.ModifySupplyCost(ref supply);
        if (building is EBuildingIncome earning)
            ShowIncome(earning, slot);
        var shown = isEnabled ? UIResourceDisplay.Types.Cost : UIResourceDisplay.Types.Disabled;
        if (play.GetResource(cost.Currency) is { } resource && DynamicText.GetDynamic("Cost") is { IsValid: true } text)
        {
            UIResourceDisplay.UpdateValue(text, resource, cost.Amount, shown);
            DynamicText.Push();
        }
        CostDisplay?.ConfigureAsStatic(cost, shown);
        if (SupplyCostDisplay is not null)
        {
            SupplyCostDisplay.SceneObject.Active = isEnabled && !supply.IsNone;
            if (!supply.IsNone)
                SupplyCostDisplay.ConfigureAsStatic(supply, UIResourceDisplay.Types.Cost);
        }
        // Price and supply are tested separately, so a card with enough money but too little
        // supply still looks unaffordable.
        return play.CanAfford(cost) && play.CanAfford(supply);
    }
}
