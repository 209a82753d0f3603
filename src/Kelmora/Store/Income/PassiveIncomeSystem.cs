using Kelmora.Bases;

namespace Kelmora.Store;

/// <summary>Pays the bases what they earn, minute by minute, also for the time in which nobody watched.</summary>
[StandIn]
public sealed class PassiveIncomeSystem : Component
{
    private const double MillisecondsPerMinute = 60_000;

    public readonly List<PassiveIncome> PassiveIncomes = [];

    /// <summary>What one base earns in one currency.</summary>
    public struct PassiveIncome
    {
        public BaseSegment? Segment;
        public ResourceSet IncomePerMinute;

        /// <summary>Earned and not yet paid, times milliseconds.</summary>
        public double OverflowIncomeMS;
    }

    public void RegisterIncomePerMinute(BaseSegment? segment, ResourceSet income, bool enable)
    {
        var index = PassiveIncomes.FindIndex(entry =>
            ReferenceEquals(entry.Segment, segment) && ReferenceEquals(entry.IncomePerMinute.Currency, income.Currency));
        if (index < 0)
        {
            index = PassiveIncomes.Count;
            PassiveIncomes.Add(new PassiveIncome { Segment = segment, IncomePerMinute = income with { Amount = 0 } });
        }
        var entry = PassiveIncomes[index];
        entry.IncomePerMinute = income with { Amount = entry.IncomePerMinute.Amount + (enable ? income.Amount : -income.Amount) };
        PassiveIncomes[index] = entry;
    }

    public void Step(in WorldTime time)
    {
        if (GetAbove<World>() is not { Play: { } play })
            return;
        for (var i = 0; i < PassiveIncomes.Count; i++)
        {
            var entry = PassiveIncomes[i];
            var step = time.IsBackground && entry.Segment is { } segment ? time.LimitDelta((segment.StoreContext?.State.IdleIncomeDurationMin ?? 0) * 60) : time;
            var milliseconds = Math.Floor(step.Delta.TotalMilliseconds + Chance.Float());
            entry.OverflowIncomeMS += entry.IncomePerMinute.Amount * milliseconds;
            var income = entry.IncomePerMinute with { Amount = entry.OverflowIncomeMS / MillisecondsPerMinute };
            if (income.Amount > 0)
                entry.OverflowIncomeMS = 0;
            PassiveIncomes[i] = entry;
            if (income.Amount <= 0)
                continue;
            play.Deliver(income);
            if (time.IsBackground)
                play.NotifyIdleIncome(income, entry.Segment);
        }
    }
}
