using Kelmora.Bases;

namespace Kelmora.Store;

/// <summary>Pays the income of the bases, also for the time in which the player was away.</summary>
public sealed class PassiveIncomeSystem : Component
{
    private readonly List<PassiveIncome> _passiveIncomes = [];

    private World? _world;

    /// <summary>The income of one base in one currency.</summary>
    public record struct PassiveIncome(BaseSegment? Segment, ResourceSet IncomePerMinute)
    {
        /// <summary>
        /// Income that wasn't paid yet: the amount per minute, multiplied by milliseconds. A negative value has to be
        /// earned back before anything is paid.
        /// </summary>
        public double OverflowIncomeMS;
    }

    public IReadOnlyList<PassiveIncome> PassiveIncomes => _passiveIncomes;

    public int GetCurrencyIndex(BaseSegment? segment, Currency? currency)
    {
        for (var i = 0; i < _passiveIncomes.Count; i++)
            if (ReferenceEquals(_passiveIncomes[i].Segment, segment) && ReferenceEquals(_passiveIncomes[i].IncomePerMinute.Currency, currency))
                return i;
        return -1;
    }

    public int RequireCurrencyIndex(BaseSegment? segment, Currency? currency)
    {
        var index = GetCurrencyIndex(segment, currency);
        if (index >= 0)
            return index;
        _passiveIncomes.Add(new(segment, new(currency, 0)));
        return _passiveIncomes.Count - 1;
    }

    public void RegisterIncomePerMinute(BaseSegment? segment, ResourceSet income, bool enable)
    {
        if (income.IsNone)
            return;
        var index = RequireCurrencyIndex(segment, income.Currency);
        var entry = _passiveIncomes[index];
        entry.IncomePerMinute = enable ? entry.IncomePerMinute + income : entry.IncomePerMinute - income;
        _passiveIncomes[index] = entry;
    }

    public void Step(in WorldTime time)
    {
        if ((_world ??= GetAbove<World>()) is not { Play: { } play })
            return;
        for (var i = 0; i < _passiveIncomes.Count; i++)
        {
            var entry = _passiveIncomes[i];
            var paid = entry.Segment?.GetPaidTime(time) ?? time;
            var milliseconds = Math.Floor(paid.Delta.TotalMilliseconds + Chance.Float());
            entry.OverflowIncomeMS += entry.IncomePerMinute.Amount * milliseconds;
            var income = entry.IncomePerMinute with { Amount = entry.OverflowIncomeMS / TimeSpan.MillisecondsPerMinute };
            if (income.Amount > 0)
                entry.OverflowIncomeMS = 0;
            // This is stored before the payment, so that an error in a listener can't cause a second payment.
            _passiveIncomes[i] = entry;
            if (income.Amount <= 0)
                continue;
            play.Deliver(income);
            if (time.IsBackground)
                play.NotifyIdleIncome(income, entry.Segment);
        }
    }
}
