using System.Globalization;
using Kelmora.Gui;

namespace Kelmora.Store;

/// <summary>An amount of one currency: a price, an income or a reward. Without a currency it is empty.</summary>
public readonly record struct ResourceSet(Currency? Currency, double Amount) : IComparable<ResourceSet>, IDynamicTextValue
{
    // Amounts that differ from 1 by no more than this use the singular of the name.
    private const double SingularRange = 0.5;

    public static ResourceSet None => default;

    public bool IsNone => Currency is null;
    public bool IsAdvert => Currency is not null && ReferenceEquals(Currency, Currency.AdWatch);

    public string ResourceName => GetResourceName(Currency);
    public string PluralResourceName => MakePlural(ResourceName, Math.Abs(Amount - 1) > SingularRange);

    public static string GetResourceName(Currency? currency) => currency?.Name ?? "-null-";

    public static string MakePlural(string name, bool plural) =>
        plural == name.EndsWith('s') ? name : plural ? name + "s" : name[..^1];

    /// <summary>
    /// Multiplies the amount and rounds it. With <paramref name="atLeastOne"/> the result is at least
    /// 1, even for an amount of 0.
    /// </summary>
    public static ResourceSet Scale(ResourceSet set, float factor, bool atLeastOne)
    {
        var amount = Math.Round(set.Amount * factor);
        return set with { Amount = atLeastOne && !(amount >= 1) ? 1 : amount };
    }

    public static ResourceSet Add(ResourceSet set, float value) => set with { Amount = Math.Round(set.Amount + value) };

    public static ResourceSet operator *(ResourceSet set, int count) => set with { Amount = set.Amount * count };

    /// <summary>
    /// Adds two amounts. The result has the currency of the first one that has any. An empty amount adds nothing.
    /// </summary>
    public static ResourceSet operator +(ResourceSet a, ResourceSet b) =>
        b.IsNone ? a : new(a.Currency ?? b.Currency, a.Amount + b.Amount);

    public static ResourceSet operator -(ResourceSet a, ResourceSet b) =>
        b.IsNone ? a : new(a.Currency ?? b.Currency, a.Amount - b.Amount);

    /// <summary>Sorts by the amount within a currency, and different currencies in a fixed order.</summary>
    public int CompareTo(ResourceSet other) => ReferenceEquals(Currency, other.Currency)
        ? Amount.CompareTo(other.Amount)
        : (Currency?.Hash ?? 0).CompareTo(other.Currency?.Hash ?? 0);

    public bool Equals(ResourceSet other) => ReferenceEquals(Currency, other.Currency) && Amount.Equals(other.Amount);
    public override int GetHashCode() => unchecked((Currency?.Hash ?? 0) + Amount.GetHashCode());

    public override string ToString() => ToString(NumberFormat.Clicker);
    string IDynamicTextValue.GetAsString() => ToString();

    public string ToString(NumberFormat format, bool affordable = true)
    {
        if (Currency is null)
            return Amount == 0 ? "none" : Amount.ToString(CultureInfo.InvariantCulture);
        var number = Amount > 0 ? TextExt.StringifyValue(Amount, format) : "0";
        var pattern = Currency.Display.PostfixPattern;
        if (!affordable && !string.IsNullOrEmpty(Currency.Display.PostfixPatternUnaffordable))
            pattern = Currency.Display.PostfixPatternUnaffordable;
        return string.IsNullOrEmpty(pattern) ? $"{number} {ResourceName}" : string.Format(CultureInfo.InvariantCulture, pattern, number);
    }
}
