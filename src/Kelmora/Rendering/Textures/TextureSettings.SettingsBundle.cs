namespace Kelmora.Rendering;

public partial class TextureSettings
{
    /// <summary>The settings for the three textures of a surface.</summary>
    public class SettingsBundle
    {
        public ChannelSettings Albedo = new(1024, Formats.Automatic);
        public ChannelSettings Normal = new(512, Formats.Automatic);
        public ChannelSettings Attributes = new(512, Formats.Automatic);
        public string? DefaultLayerFolder;
        public string? DefaultTextureFolder;

        /// <param name="MaxSize">The largest size in pixels.</param>
        public readonly record struct ChannelSettings(
            bool Enabled, int MaxSize, Formats Format, float NormalizeAmount = 0, bool SetReadWrite = false)
        {
            private const int DisabledHash = -1024;

            public ChannelSettings(int size, Formats format) : this(true, size, format)
            {
            }

            /// <summary>Changes when the texture has to be written again.</summary>
            public override int GetHashCode() => Enabled
                ? unchecked(MaxSize + (NormalizeAmount == 0 ? 0 : BitConverter.SingleToInt32Bits(NormalizeAmount)) + (int)Format)
                : DisabledHash;
        }
    }

    public sealed class PlatformSettingsBundle : SettingsBundle
    {
        public int Platform;
    }
}
