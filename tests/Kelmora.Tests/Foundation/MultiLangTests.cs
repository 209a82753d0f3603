using System.Globalization;
using Kelmora.Foundation;

namespace Kelmora.Tests.Foundation;

public sealed class MultiLangTests : TestWorld
{
    // The machine that runs the tests may speak one of the languages, and earlier tests may have asked for it.
    public MultiLangTests() => MultiLang.hasLanguages.Clear();

    [Theory]
    [InlineData("en", "pt")]
    [InlineData("ko", "ko")]
    [InlineData("en", "pl")] // spoken, but without texts
    [InlineData("ko", "pt", "ko", "en")]
    [InlineData("en", "en", "ko")]
    public void The_region_comes_from_the_languages_of_the_device_if_there_are_texts(string expected, params string[] device)
    {
        Texts.Add("ko", "");
        var region = MultiLang.GetRegionId(Array.ConvertAll(device, name => new CultureInfo(name)));
        Assert.Equal(expected, MultiLang.RegionCodes[(int)region]);
    }

    [Theory]
    [InlineData(7, MultiLang.RegionIds.German)]
    [InlineData(0, null)]
    [InlineData(99, null)]
    [InlineData(-1, null)]
    public void A_preference_that_names_a_region_overrides_the_device(int preference, MultiLang.RegionIds? expected)
    {
        Preferences.SetInt("LangOvr", preference);
        Assert.Equal(expected ?? MultiLang.GetLocalRegionId(), MultiLang.ChooseRegion());
    }
}
