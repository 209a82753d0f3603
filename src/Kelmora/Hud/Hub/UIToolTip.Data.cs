/*
 * Builds the name, text, picture and prices for the card from whatever item it is given, once when
 * the card opens and again while it is shown, so that a changed price is noticed.
 */
using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Store;

namespace Kelmora.Hud;

// The data that a tooltip shows for an item.
public sealed partial class UIToolTip
{
    /// <summary>An item that describes itself for the tooltip.</summary>
    public interface IToolTipTarget
    {
        ToolTipData GetToolTipData();
    }

    /// <summary>
    /// Equality by value lets the card skip the refill while nothing has changed.
    /// </summary>
    public readonly record struct ToolTipData(
        string? Name, string? Description = null, Sprite? Icon = null, ResourceSet Cost = default, ResourceSet Supply = default);

    /// <summary>
    /// The first match wins, so an item's own description goes before its type's. An entity with a
    /// null Type falls through to the later cases.
    /// </summary>
    public static ToolTipData GetToolTipData(object? item) => item switch
    {
        null => default,
        IToolTipTarget target => target.GetToolTipData(),
        IEntityTyped { Type: { } type } => Describe(item, type),
        BuildingFilter filter => new(filter.Name, Icon: filter.Icon),
        EngineObject thing => new(thing.Name),
        _ => new(item.ToString()),
    };

    private static ToolTipData Describe(object item, EntityType type)
    {
        var name = type.Name;
        // Levels count from 0, so level 2 reads "Level 3". Level 0 reads "Level 1" only if
        // levelling up has a cost; a negative level adds nothing.
        if (item is IEntityLevel { Level: var level } && (level > 0 || level == 0 && item is IEntityLevelable levelable && !levelable.GetLevelUpCost().IsNone))
            name = $"{name} Level {level + 1}";
        return type is BuildingType building
            ? new(name, building.Description, type.Icon, building.Cost, building.SupplyCost)
            : new(name, Icon: type.Icon);
    }
}
