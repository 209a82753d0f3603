using System.Globalization;
using Kelmora.Foundation;

namespace Kelmora.Tests.Foundation;

public sealed class MultiLangTests : TestWorld
{
    [Theory]
    [InlineData(7, "pt", "de")]
    [InlineData(0, "pt", "en")]
    [InlineData(0, "ko", "ko")]
    [InlineData(0, "pl", "en")] // spoken, but without texts
    [InlineData(99, "ko", "ko")]
    [InlineData(-1, "pt", "en")]
    public void TheRegionComesFromThePreferenceOrTheDeviceIfThereAreTexts(int preference, string device, string expected)
    {
        Texts.Add("ko", "");
        Preferences.SetInt("LangOvr", preference);
        var (ui, culture) = (CultureInfo.CurrentUICulture, CultureInfo.CurrentCulture);
        try
        {
            CultureInfo.CurrentUICulture = CultureInfo.CurrentCulture = new CultureInfo(device);
            MultiLang.RegionId = MultiLang.ChooseRegion();
            Assert.Equal(expected, MultiLang.RegionCode);
        }
        finally
        {
            (CultureInfo.CurrentUICulture, CultureInfo.CurrentCulture) = (ui, culture);
            MultiLang.RegionId = MultiLang.RegionIds.English;
        }
    }
}
