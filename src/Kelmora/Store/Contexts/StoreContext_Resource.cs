/*
 * Gathers purchases into one factor for standard income and one for premium prices. ApplyCommand
 * is the only entry here; it changes the factor that the command names and returns false for other
 * fields.
 */
namespace Kelmora.Store;

/// <summary>A general store whose purchases only change income and prices.</summary>
public sealed class StoreContext_Resource : StoreContext<StoreContext_Resource.StateType>
{
    public record struct StateType()
    {
        /// <summary>
        /// Both factors rest at 1, so a store without purchases changes nothing.
        /// </summary>
        public float StandardFactor = 1;
        public float PremiumCostFactor = 1;
    }

    public override bool ApplyCommand(in Modification.CommandData command, ref Modification.CommandContext context)
    {
        switch (command.Field)
        {
            case "StandardFactor": Modification.ApplyCommand(ref state.StandardFactor, command, ref context); return true;
            case "PremiumCostFactor": Modification.ApplyCommand(ref state.PremiumCostFactor, command, ref context); return true;
            default: return false;
        }
    }
}
