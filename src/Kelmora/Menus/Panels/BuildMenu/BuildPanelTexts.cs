/*
 * Fills the texts of a build panel from a slot and a building, either of which may be null, and
 * pushes them at the end. Missing values are written as empty text, so nothing remains of an
 * earlier choice.
 */
using Kelmora.Bases;
using Kelmora.Gui;
using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>Writes the texts about a building and its place. Can be called in each frame.</summary>
internal static class BuildPanelTexts
{
    public static void Push(DynamicText text, ESlotBuilding? slot, EBuilding? building)
    {
        var type = building?.Type;
        text.SetDynamic("SlotName", slot?.Name ?? "");
        text.SetDynamic("ItemName", type?.Name ?? "");
        text.SetDynamic("ItemDesc", type?.Description ?? "");
        SetCost(text.GetDynamic("ItemCost"), building?.GetTemplateCost(slot) ?? ResourceSet.None);
        SetCost(text.GetDynamic("ItemSupply"), type?.SupplyCost ?? ResourceSet.None);

        // A slot's name goes before the type's. The id of the type serves as hash, so "Place ..."
        // is put together only when that differs, not in each frame.
        var name = text.GetDynamic("Name");
        if (slot is not null)
            name.SetValue(slot.Name);
        else if (type is null)
            name.SetValue("Select a structure");
        else if (type.InstanceId != name.Hash)
            name.SetValue($"Place {type.Name}", type.InstanceId);
        text.Push();
    }

    private static void SetCost(DynamicTextItem item, ResourceSet cost)
    {
        if (cost.IsNone)
            item.SetValue("");
        else
            item.SetValue(cost);
    }
}
