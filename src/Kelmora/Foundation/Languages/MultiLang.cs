using System.Globalization;

namespace Kelmora.Foundation;

/// <summary>
/// Decides once per run in which language the routine texts are read. A value of it holds one text in each
/// language.
/// </summary>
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

    /// <summary>By <see cref="RegionIds"/>; also the names of the texts that show that a language is there.</summary>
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

    /// <summary>The region of the device, as far as there are texts for it.</summary>
    public static RegionIds GetLocalRegionId() =>
        GetRegionId(CultureInfo.InstalledUICulture, CultureInfo.CurrentUICulture, Application.Culture);

    /// <summary>The region of the first of these languages that has one, as far as there are texts for it.</summary>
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
        // The preference may have been edited by hand: what names no region overrides nothing.
        var chosen = Preferences.GetInt(OverridePreference);
        return chosen > 0 && chosen < RegionCodes.Count ? (RegionIds)chosen : GetLocalRegionId();
    }
}
