using Kelmora.Bases;

namespace Kelmora.Store;

/// <summary>What each base earned while the player was away.</summary>
public sealed class IdleIncomeSet(Play play)
{
    private readonly Dictionary<BaseSegment, IdleIncome> _incomes = new(ReferenceEqualityComparer.Instance);

    /// <summary>The income of one base.</summary>
    public readonly record struct IdleIncome(double StandardIncome, double PremiumIncome);

    public Play Play => play;
    public IReadOnlyDictionary<BaseSegment, IdleIncome> Incomes => _incomes;

    /// <summary>Adds an income of a base. Only the player's two main currencies are counted.</summary>
    public void Deliver(BaseSegment segment, ResourceSet income)
    {
        var sum = _incomes.GetValueOrDefault(segment);
        if (!income.IsNone && ReferenceEquals(income.Currency, play.StandardResource))
            sum = sum with { StandardIncome = sum.StandardIncome + income.Amount };
        else if (!income.IsNone && ReferenceEquals(income.Currency, play.PremiumResource))
            sum = sum with { PremiumIncome = sum.PremiumIncome + income.Amount };
        _incomes[segment] = sum;
    }

    public void Clear() => _incomes.Clear();

    public bool GetHasIncome()
    {
        foreach (var income in _incomes.Values)
            if (income.StandardIncome > 0 || income.PremiumIncome > 0)
                return true;
        return false;
    }
}
