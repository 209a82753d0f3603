namespace Kelmora.Engine.Graphics;

/// <summary>Several pictures of the same size in one texture, from which a shader chooses by number.</summary>
public sealed class TextureArray(int width, int height, int slices, TextureFormat format = TextureFormat.Rgba8, bool mipmaps = true, string name = "")
    : Texture(width, height, slices, format, mipmaps, name);
