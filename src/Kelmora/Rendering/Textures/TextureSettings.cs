namespace Kelmora.Rendering;

/// <summary>The size and format in which the textures of surfaces are written, for each platform.</summary>
public sealed partial class TextureSettings : Asset
{
    public SettingsBundle DefaultSettings = new();
    public List<PlatformSettingsBundle> PlatformSettings = [];

    public enum Formats
    {
        Automatic = 0,
        UncompressedHQ = 1,
        UncompressedLQ = 2,
        Compressed = 3,
        Source = 4,
    }

    /// <summary>The settings for the platform that this program runs on.</summary>
    public SettingsBundle GetSettings() => GetSettings((int)Environment.OSVersion.Platform);

    public SettingsBundle GetSettings(int platform)
    {
        foreach (var settings in PlatformSettings)
        {
            if (settings.Platform == platform)
                return settings;
        }

        return DefaultSettings;
    }
}
