/*
 * Fills the panel's texts and icon from GetDescribed, which may give another entity than the one
 * the panel was opened for. UpdateProperties builds the description in steps, since the cue
 * repeats the finished text, and pushes everything at the end. The frame update calls it when the
 * properties are marked dirty, and a level-up calls it directly.
 */
using Kelmora.Bases;
using Kelmora.Gui;

namespace Kelmora.Menus;

// The texts about the building.
public partial class UIBuildingPanel
{
    private const string AmountPlace = "{{Amount}}";

    public virtual void UpdateProperties()
    {
        _propertiesDirty = false;
        var described = GetDescribed(out var slot);
        var type = (described as IEntityTyped)?.Type;
        var name = type?.Name ?? (described as MonoEntity)?.Name ?? "";
        var description = (type as BuildingType)?.Description ?? "";
        // The amount can depend on the slot, so it is filled in here and not in the type's text.
        if (described is IEntityWithAmount counted && description.Contains(AmountPlace, StringComparison.Ordinal))
            description = description.Replace(AmountPlace, TextExt.StringifyValue(counted.GetAmount(slot), NumberFormat.Clicker), StringComparison.Ordinal);

        if (described is EBuildingIncome { IsOutsideItsPlaces: true })
            description += "\nOut here it costs little, and pays little.";
        (described as IBuildingCustomCue)?.ApplyCue(ref description);

        var cue = description;
        if (described is IEntityConstructable { Construction.IsComplete: false })
            cue = $"This {name} requires repairs, would you like to begin construction?\n{description}";

        DynamicText.SetDynamic("Name", name);
        DynamicText.SetDynamic("Description", description);
        DynamicText.SetDynamic("CueDescription", cue);
        // Priced from Component, not from the described entity, so a building that is only
        // proposed for an empty slot isn't priced.
        DynamicText.SetDynamic("SellCost", GetSellPrice() is { IsNone: false } price ? price.ToString() : "");
        if (described is IEntityWithDynamicText own)
            own.PushDynamicText(DynamicText);
        else
            DynamicText.SetDynamic("Stats", "");
        if (Icon is not null)
        {
            Icon.Sprite = type?.Icon;
            Icon.Enabled = Icon.Sprite is not null;
        }
        DynamicText.Push();
    }

    /// <summary>
    /// The entity that the panel describes: for a slot the building in it, or the only one that can be built there; for a site
    /// the unfinished building.
    /// </summary>
    private Component? GetDescribed(out ESlotBase? slot)
    {
        // For an entity that isn't a slot itself, this is the slot it stands in, or null.
        slot = Component as ESlotBase ?? (Component as IEntitySlottable)?.Slottable.Slot;
        // A building in the slot wins over what could be built. With two or more choices neither
        // slot case matches, and the slot itself is described.
        var described = Component switch
        {
            ESlotBuilding { BoundItem: { } item } => item,
            ESlotBuilding { Buildables: [var only] } => only,
            _ => Component,
        };
        return described is EBuildingConstruction { Instance: { } building } ? building : described;
    }
}
