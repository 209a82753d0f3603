using System.Globalization;

namespace Kelmora.Store;

/// <summary>How store cards write the values of a state.</summary>
internal static class StoreTexts
{
    /// <summary>"+20%"; a bonus when it adds something.</summary>
    public static string StringifyPercent(float value, out bool isBonus)
    {
        isBonus = value > 0;
        var percent = Math.Round(value * 100d);
        return string.Create(CultureInfo.InvariantCulture, $"{(value >= 0 ? "+" : "")}{percent:0}%");
    }
}
