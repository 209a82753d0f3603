/*
 * Holds the factors and chances that apply to the whole game, and pays out packs of money. Lasting
 * effects go through ApplyCommand into the state, from which ModifyStandardIncome and the card
 * texts read. Money goes through InvokeCommand straight to the bank and leaves no trace in the
 * state.
 */
namespace Kelmora.Store;

/// <summary>Purchases that change the whole game, and packs of money.</summary>
public sealed class StoreContext_Play : StoreContext<StoreContext_Play.StateType>, IStoreContextStringify
{
    /// <summary>
    /// While a currency isn't set, InvokeCommand refuses its packs as if the command were unknown.
    /// </summary>
    public Currency? StandardCurrency;
    public Currency? PremiumCurrency;

    public record struct StateType()
    {
        /// <summary>The factor for income in the standard currency.</summary>
        public float StandardFactor = 1;

        public float PremiumCostFactor = 1;
        /// <summary>
        /// Both critical chances start at 0 and not at 1, because they are added shares and not
        /// factors.
        /// </summary>
        public float MercinaryCriticalStrike;
        public float TurretCritDamageChance;
        public float TurretCostFactor = 1;

        public static StateType Identity => new();
    }

    public override bool ApplyCommand(in Modification.CommandData command, ref Modification.CommandContext context)
    {
        switch (command.Field)
        {
            case "StandardFactor": Modification.ApplyCommand(ref state.StandardFactor, command, ref context); return true;
            case "PremiumCostFactor": Modification.ApplyCommand(ref state.PremiumCostFactor, command, ref context); return true;
            case "MercinaryCriticalStrike": Modification.ApplyCommand(ref state.MercinaryCriticalStrike, command, ref context); return true;
            case "TurretCritDamageChance": Modification.ApplyCommand(ref state.TurretCritDamageChance, command, ref context); return true;
            case "TurretCostFactor": Modification.ApplyCommand(ref state.TurretCostFactor, command, ref context); return true;
            default: return false;
        }
    }

    /// <summary>
    /// Runs "Standard+=500" or "Premium+=5", which pays money to the player. Returns false when nothing would be paid.
    /// </summary>
    public override bool InvokeCommand(in Modification.CommandData command, ref Modification.CommandContext context)
    {
        var currency = command.Field switch { "Standard" => StandardCurrency, "Premium" => PremiumCurrency, _ => null };
        if (currency is null)
            return false;
        // Answered before the bank is looked for, so that a pack can be checked while no store is
        // bound.
        if (context.IsValidation)
            return true;
        // GetBridge falls back on the default store, so this fails only when neither has a bank.
        if (GetBridge() is not { } bank)
        {
            Log.Error("Attempted purchase before Store was bound!", this);
            return false;
        }
        // Starts empty, so that it holds only what this command pays and not the player's balance.
        // It stays empty when the bank has no resource for the currency.
        var delivery = ResourceSet.None;
        if (bank.GetResource(currency) is { } resource)
            Modification.ApplyCommand(ref delivery, resource, command, ref context);
        if (delivery.IsNone)
            return false;
        bank.Deliver(delivery, isPurchase: true);
        return true;
    }

    /// <summary>
    /// Doesn't look at the currency, so the caller must pass only income in the standard one.
    /// </summary>
    public void ModifyStandardIncome(ref ResourceSet income)
    {
        // Only a factor above 1 changes the amount: 200 at 1.5 becomes 300.
        if (state.StandardFactor > 1)
            income = income with { Amount = income.Amount * state.StandardFactor };
    }

    public string? StringifyFieldValue(string field, out bool isBonus)
    {
        isBonus = false;
        // The chances are written directly, while the cost factor first loses its resting value of
        // 1: 0.9 becomes "-10%".
        return field switch
        {
            "MercinaryCriticalStrike" => StoreTexts.StringifyPercent(state.MercinaryCriticalStrike, out isBonus),
            "TurretCritDamageChance" => StoreTexts.StringifyPercent(state.TurretCritDamageChance, out isBonus),
            "TurretCostFactor" => StoreTexts.StringifyPercent(state.TurretCostFactor - 1, out isBonus),
            _ => null,
        };
    }
}
