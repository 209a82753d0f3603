using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Store;

namespace Kelmora.Menus;

// What happens when the player chooses an item.
public partial class UIBuildPanel
{
    private const string InvalidTitle = "Invalid placement";

    public virtual void SelectItem(UIBuildPanelItem? item)
    {
        var chosen = item?.Item;
        var building = chosen as EBuilding;
        var limit = building is not null && Slot is { HasBoundItem: false } ? Slot.GetLimitingResource(building) : ResourceSet.None;
        if (DetailsPanel is null && building is not null && limit.IsNone)
        {
            AcceptItem(building);
            CancelDialog();
            return;
        }
        if (DetailsPanel is not null && building is not null && ReferenceEquals(building, DetailsPanel.Item))
            return;
        if (chosen is not null)
            ItemDisplay?.Initialise(chosen);
        if (chosen is BuildingFilter filter)
        {
            DetailsPanel?.Initialise(null);
            FilterPanel?.Initialise(filter);
            SetActivePanel();
            return;
        }
        if (!limit.IsNone)
        {
            PlayUI?.ShowInsufficientCost(building, limit);
            return;
        }
        if (building?.Type is { } type && Slot is null && Play is { PlacementManager: { } placement } play && !placement.GetCanBuild(building))
        {
            Sound_InvalidSelection.PlayOrNull();
            PlayUI?.ShowInsufficientCost(building, building.GetTemplateCost(null) is var cost && play.CanAfford(cost) ? type.SupplyCost : cost);
            return;
        }
        DetailsPanel?.Initialise(building);
        SetActivePanel();
    }

    /// <summary>
    /// Builds in the slot, or on free ground at the place of the preview. When the base of the slot has no power, a soldier has
    /// to begin the building.
    /// </summary>
    public void AcceptItem(EBuilding building)
    {
        if (Play is not { } play)
            return;
        play.GameActions.BaseActionCount++;
        if (Slot is { } slot)
        {
            // A second click comes when the slot is filled already.
            if (slot.HasBoundItem)
                return;
            if (slot.GetLimitingResource(building) is { IsNone: false } limit)
                PlayUI?.ShowInsufficientCost(building, limit);
            else
                Construct(slot, building, play);
        }
        else if (play.PlacementManager is not { SelectedType: not null } placement)
        {
            Log.Error("Invalid state");
        }
        else if (placement.IsPlacementValid)
        {
            placement.PerformPlacement();
        }
        else
        {
            PlayUI?.ShowMessage(InvalidTitle, placement.Refusal);
        }
    }

    /// <summary>False when building was not possible, or the squad can't leave its vehicle.</summary>
    internal static bool Construct(ESlotBuilding slot, EBuilding building, Play play)
    {
        if (slot.Segment is { IsPowered: true, IsHostile: false })
            return slot.AttemptBuild(building).IsSuccess;
        return play.Squad?.Order(new ESlotBuilding.TaskConstruct(slot, building)) == true;
    }
}
