/*
 * Keeps a mark on at most one building slot of the shown base. SetBaseSegment releases the old
 * marks, lists the new slots, and then chooses and marks one. After that, OnAfterFrame repeats the
 * choice at intervals and calls UpdateIcons in each run, which brings the marks in line with
 * _wanted.
 */
using Kelmora.Bases;

namespace Kelmora.Hud;

// Marks the slot with the most expensive building that the player can pay.
public sealed partial class UIBasePanel
{
    /// <summary>
    /// Equals no index, just like the -1 from GetBestBuildableId, so either value leaves all slots
    /// unmarked.
    /// </summary>
    private const int NoSlot = -2;

    private static readonly Vector3 IconOffset = new(0, 0.5f, 0);

    /// <summary>The name of the mark's template.</summary>
    public string SlotIcon = "Notify";

    private readonly List<BuildingSlot> _buildingSlots = [];

    private int _wanted = NoSlot;

    public record struct BuildingSlot(ESlotBuilding Slot, UIEntityIconItem? Icon);

    /// <summary>
    /// The index of the slot whose best building costs most, of those that the player can pay; -1 when there is none.
    /// </summary>
    public int GetBestBuildableId()
    {
        // Only a score above 0 can win, and the first of equals stays: scores of 100, 250 and 250
        // in slots 0, 1 and 2 give 1.
        var (best, bestScore) = (-1, 0d);
        for (var i = 0; i < _buildingSlots.Count; i++)
        {
            var slot = _buildingSlots[i].Slot;
            if (slot.HasBoundItem || !slot.HasFlag(ESlotBuilding.SlotFlags.EnableIcon))
                continue;
            foreach (var building in slot.Buildables)
                if (slot.CanBuild(building) && GetScore(slot, building) is var score && score > bestScore)
                    (best, bestScore) = (i, score);
        }
        return best;
    }

    private static double GetScore(ESlotBuilding slot, EBuilding building) =>
        building.Type is { } type ? type.SupplyCost.Amount + slot.GetBuildingCost(building).Amount : 1;

    /// <summary>
    /// Clears the list without removing marks, so ReleaseIcons must run before it.
    /// </summary>
    private void FindSlots()
    {
        _buildingSlots.Clear();
        if (Segment is null)
            return;
        foreach (var slot in Segment.Slots)
            if (slot is ESlotBuilding building)
                _buildingSlots.Add(new(building, null));
    }

    private void ChooseSlot()
    {
        // The marks are also off when there is no PlayUI or no world.
        var isOff = PlayUI is not { Configuration.DisableBuildingIconsRef: <= 0 } || World?.BaseSegmentSystem is not { ActiveSegmentCount: > 0 };
        _wanted = isOff ? NoSlot : GetBestBuildableId();
    }

    private void UpdateIcons()
    {
        for (var i = 0; i < _buildingSlots.Count; i++)
        {
            var (slot, icon) = _buildingSlots[i];
            // A selected slot loses its mark until the selection ends.
            var isWanted = i == _wanted && World?.Selection?.ContainsItem(slot) != true;
            if (isWanted == icon is not null)
                continue;
            // Nothing has been stored yet, so the next call tries again when the layer is there.
            if (PlayUI?.EntityIcons?.ResolveObject() is not { } layer)
                return;
            if (isWanted)
            {
                icon = layer.RequireEntitySprite(slot, SlotIcon);
                if (icon is not null)
                    icon.Offset = IconOffset;
            }
            else
            {
                layer.RemoveEntitySprite(ref icon);
            }
            // The entry is a struct and was copied out, so the change must be written back.
            _buildingSlots[i] = new(slot, icon);
        }
    }

    private void ReleaseIcons()
    {
        for (var i = 0; i < _buildingSlots.Count; i++)
        {
            var icon = _buildingSlots[i].Icon;
            if (icon is not null)
                PlayUI?.EntityIcons?.GetObjectNoLoad()?.RemoveEntitySprite(ref icon);
        }
        _buildingSlots.Clear();
    }
}
