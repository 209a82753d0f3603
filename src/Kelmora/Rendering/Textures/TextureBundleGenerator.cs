using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

/// <summary>The sources of a surface's textures, and which of the textures are out of date.</summary>
public sealed partial class TextureBundleGenerator : Asset
{
    public TextureSettings? Settings;
    public Texture? Albedo;
    public Texture? Alpha;
    public Texture? Height;
    public Texture? Normal;
    public Texture? Roughness;
    public Texture? AO;
    public Color AlbedoTint = Color.White;
    public float AlbedoContrast = 1;
    public float NormalsIntensity = 1;
    public float HeightsNormalizeIntensity = 1;
    public float HeightsRecentreIntensity = 0.5f;
    public TextureBundle? Bundle;
    public DirtyFlags dirtyFlags;
    public GeneratedMapData baseColor;
    public GeneratedMapData normals;
    public GeneratedMapData attributes;

    public bool IsDirty => dirtyFlags != DirtyFlags.None;

    [Flags]
    public enum DirtyFlags
    {
        None = 0,
        BaseColor = 1,
        Normal = 2,
        Attributes = 4,
        All = 255,
    }

    /// <param name="Hash">The hash of the settings that the texture was made with.</param>
    /// <param name="GUID">The id of the texture.</param>
    public record struct GeneratedMapData(int Hash, string? GUID);
}
