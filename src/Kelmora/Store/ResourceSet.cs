using System.Globalization;

namespace Kelmora.Store;

/// <summary>An amount of one currency: a price, an income, a reward. Without a currency it stands for nothing.</summary>
public readonly record struct ResourceSet(Currency? Currency, double Amount)
{
    public static ResourceSet None => default;

    /// <summary>Keeps the first currency that there is.</summary>
    public static ResourceSet operator +(ResourceSet first, ResourceSet second) =>
        second.IsNone ? first : new(first.Currency ?? second.Currency, first.Amount + second.Amount);

    public static ResourceSet operator -(ResourceSet first, ResourceSet second) =>
        second.IsNone ? first : new(first.Currency ?? second.Currency, first.Amount - second.Amount);

    public bool IsNone => Currency is null;
    public bool IsAdvert => Currency is not null && ReferenceEquals(Currency, Currency.AdWatch);

    public override string ToString() =>
        IsNone ? "none" : string.Create(CultureInfo.InvariantCulture, $"{Math.Max(0, Math.Floor(Amount)):0} {Currency!.FullName}");
}
