using System.Globalization;
using Kelmora.Gui;

namespace Kelmora.Store;

/// <summary>An amount of one currency: a price, an income, a reward. Without a currency it stands for nothing.</summary>
public readonly record struct ResourceSet(Currency? Currency, double Amount) : IComparable<ResourceSet>, IDynamicTextValue
{
    // Names count as one thing within this distance of 1.
    private const double SingularRange = 0.5;

    public static ResourceSet None => default;

    public bool IsNone => Currency is null;
    public bool IsAdvert => Currency is not null && ReferenceEquals(Currency, Currency.AdWatch);

    public string ResourceName => GetResourceName(Currency);
    public string PluralResourceName => MakePlural(ResourceName, Math.Abs(Amount - 1) > SingularRange);

    public static string GetResourceName(Currency? currency) => currency?.Name ?? "-null-";

    public static string MakePlural(string name, bool plural) =>
        plural == name.EndsWith('s') ? name : plural ? name + "s" : name[..^1];

    /// <summary>A whole amount; at least 1 when asked, also of nothing.</summary>
    public static ResourceSet Scale(ResourceSet set, float factor, bool atLeastOne)
    {
        var amount = Math.Round(set.Amount * factor);
        return set with { Amount = atLeastOne && !(amount >= 1) ? 1 : amount };
    }

    public static ResourceSet Add(ResourceSet set, float value) => set with { Amount = Math.Round(set.Amount + value) };

    public static ResourceSet operator *(ResourceSet set, int count) => set with { Amount = set.Amount * count };

    /// <summary>Keeps the first currency there is; what has none adds nothing.</summary>
    public static ResourceSet operator +(ResourceSet a, ResourceSet b) =>
        b.IsNone ? a : new(a.Currency ?? b.Currency, a.Amount + b.Amount);

    public static ResourceSet operator -(ResourceSet a, ResourceSet b) =>
        b.IsNone ? a : new(a.Currency ?? b.Currency, a.Amount - b.Amount);

    /// <summary>By amount within a currency; currencies in an order of their own.</summary>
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
