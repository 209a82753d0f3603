namespace Kelmora.Engine.Graphics;

/// <summary>Pictures of one size behind one name, chosen by number in the shader.</summary>
public sealed class TextureArray(int width, int height, int slices, TextureFormat format = TextureFormat.Rgba8, bool mipmaps = true, string name = "")
    : Texture(width, height, slices, format, mipmaps, name);
