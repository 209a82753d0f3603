using System.Globalization;

namespace Kelmora.Foundation;

/// <summary>The language of this run of the game. A value of this type holds one text in several languages.</summary>
public struct MultiLang
{
    public enum RegionIds
    {
        Unknown,
        English,
        Chinese,
        Polish,
        Russian,
        Japanese,
        French,
        German,
        Korean,
        Turkish,
    }

    private const string OverridePreference = "LangOvr";

    /// <summary>
    /// The code of each language, in the order of <see cref="RegionIds"/>. The game has a language when there is
    /// a text named by its code.
    /// </summary>
    public static readonly IReadOnlyList<string> RegionCodes =
        ["qq", "en", "zh", "pl", "ru", "ja", "fr", "de", "ko", "tr"];

    internal static readonly Dictionary<RegionIds, bool> hasLanguages = [];

    public string? English;
    public string? Chinese;
    public string? French;
    public string? German;
    public string? Japanese;
    public string? Korean;
    public string? Polish;
    public string? Russian;

    public static RegionIds RegionId { get; set; } = ChooseRegion();

    public static string RegionCode => RegionCodes[(int)RegionId];

    /// <summary>The language of the device, or English when the game has no texts in it.</summary>
    public static RegionIds GetLocalRegionId() =>
        GetRegionId(CultureInfo.InstalledUICulture, CultureInfo.CurrentUICulture, Application.Culture);

    /// <summary>
    /// The first of these languages that is listed in <see cref="RegionIds"/>, or English when
    /// the game has no texts in it.
    /// </summary>
    internal static RegionIds GetRegionId(params ReadOnlySpan<CultureInfo> languages)
    {
        var region = RegionIds.Unknown;
        for (var i = 0; i < languages.Length && region == RegionIds.Unknown; i++)
            region = IsoLangToRegion(languages[i].TwoLetterISOLanguageName);
        return region == RegionIds.English || !GetLanguageExists(region) ? RegionIds.English : region;
    }

    public static bool GetLanguageExists(RegionIds region)
    {
        if (!hasLanguages.TryGetValue(region, out var exists))
            hasLanguages[region] = exists = Texts.Find(RegionCodes[(int)region]) is not null;
        return exists;
    }

    public static RegionIds IsoLangToRegion(string isoCode)
    {
        for (var i = 0; i < RegionCodes.Count; i++)
            if (RegionCodes[i] == isoCode)
                return (RegionIds)i;
        return RegionIds.Unknown;
    }

    internal static RegionIds ChooseRegion()
    {
        // The preference may have been edited by hand, so a number that is no language is ignored.
        var chosen = Preferences.GetInt(OverridePreference);
        return chosen > 0 && chosen < RegionCodes.Count ? (RegionIds)chosen : GetLocalRegionId();
    }
}
