using Kelmora.Bases;

namespace Kelmora.Store;

/// <summary>What each base earned while nobody watched.</summary>
[StandIn]
public sealed class IdleIncomeSet(Play play)
{
    /// <summary>The sums of one base.</summary>
    public record struct Income(double Standard, double Premium);

    private readonly Dictionary<BaseSegment, Income> _incomes = new(ReferenceEqualityComparer.Instance);

    public IReadOnlyDictionary<BaseSegment, Income> Incomes => _incomes;

    public void Deliver(BaseSegment segment, Currency? currency, double amount)
    {
        var income = _incomes.GetValueOrDefault(segment);
        if (currency is null)
            return;
        if (ReferenceEquals(currency, play.StandardResource))
            income.Standard += amount;
        else if (ReferenceEquals(currency, play.PremiumResource))
            income.Premium += amount;
        else
            return;
        _incomes[segment] = income;
    }

    public void Clear() => _incomes.Clear();

    public bool GetHasIncome()
    {
        foreach (var income in _incomes.Values)
            if (income.Standard > 0 || income.Premium > 0)
                return true;
        return false;
    }
}
