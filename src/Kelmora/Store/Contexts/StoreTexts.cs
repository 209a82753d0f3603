using System.Globalization;

namespace Kelmora.Store;

/// <summary>Writes the values of a store's state for its cards.</summary>
internal static class StoreTexts
{
    /// <summary>Writes 0.2 as "+20%". A positive value is a bonus.</summary>
    public static string StringifyPercent(float value, out bool isBonus)
    {
        isBonus = value > 0;
        var percent = Math.Round(value * 100d);
        return string.Create(CultureInfo.InvariantCulture, $"{(value >= 0 ? "+" : "")}{percent:0}%");
    }
}
