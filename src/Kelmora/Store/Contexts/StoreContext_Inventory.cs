/*
 * Combines the hero's items into three factors for strength, range and speed. ApplyCommand changes
 * the factor that a command names, and StringifyFieldValue writes the same factors as percentages.
 */
namespace Kelmora.Store;

/// <summary>The items that the hero carries.</summary>
public sealed class StoreContext_Inventory : StoreContext<StoreContext_Inventory.StateType>, IStoreContextStringify
{
    public record struct StateType()
    {
        /// <summary>
        /// The factors start at 1, which means no change; a default struct would have 0 instead.
        /// </summary>
        public float StrengthFactor = 1;
        public float RangeFactor = 1;
        public float SpeedFactor = 1;

        public static StateType Identity => new();
    }

    public override bool ApplyCommand(in Modification.CommandData command, ref Modification.CommandContext context)
    {
        switch (command.Field)
        {
            case "StrengthFactor": Modification.ApplyCommand(ref state.StrengthFactor, command, ref context); return true;
            case "RangeFactor": Modification.ApplyCommand(ref state.RangeFactor, command, ref context); return true;
            case "SpeedFactor": Modification.ApplyCommand(ref state.SpeedFactor, command, ref context); return true;
            // False tells the caller that the field isn't one of the hero's.
            default: return false;
        }
    }

    public string? StringifyFieldValue(string field, out bool isBonus)
    {
        isBonus = false;
        // Only the difference from 1 is shown: 1.5 becomes "+50%" and 1 becomes "+0%".
        return field switch
        {
            "StrengthFactor" => StoreTexts.StringifyPercent(state.StrengthFactor - 1, out isBonus),
            "RangeFactor" => StoreTexts.StringifyPercent(state.RangeFactor - 1, out isBonus),
            "SpeedFactor" => StoreTexts.StringifyPercent(state.SpeedFactor - 1, out isBonus),
            _ => null,
        };
    }
}
