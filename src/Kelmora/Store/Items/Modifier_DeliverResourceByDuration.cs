namespace Kelmora.Store;

/// <summary>Pays what the player earns in a certain time, rounded up to two digits.</summary>
public class Modifier_DeliverResourceByDuration : Modification, IModifierWithAmount
{
    /// <summary>The time whose income is paid, in seconds.</summary>
    public float Duration = 1;

    public ResourceSet MinimumAmount;

    public ResourceSet GetAmount()
    {
        if (Game.Instance is not { Play: { } play })
            return MinimumAmount;
        var income = play.GetIncomePerMinute();
        var amount = income.Amount > 0 ? Math.Round(income.Amount * Duration / TimeSpan.SecondsPerMinute) : income.Amount;
        if (amount > 0)
        {
            var step = Math.Pow(10, Math.Floor(Math.Log10(amount)) - 1);
            if (step > 1)
                amount = Math.Round(Math.Ceiling(amount / step) * step);
        }
        return amount < MinimumAmount.Amount ? MinimumAmount : income with { Amount = amount };
    }

    double IModifierWithAmount.GetAmount() => GetAmount().Amount;

    public override bool Invoke(StoreContext context)
    {
        if (context.GetBridge() is not { } bank)
            return false;
        var amount = GetAmount();
        // An amount for which the player has no room isn't sold.
        if (bank is Play play && amount.Currency is { } currency && play.GetResource(currency) is ResourceItemCapped capped && capped.Remaining < amount.Amount)
            return false;
        bank.Deliver(amount, isPurchase: true);
        return base.Invoke(context);
    }
}
