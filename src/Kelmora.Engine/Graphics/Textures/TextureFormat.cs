namespace Kelmora.Engine.Graphics;

/// <summary>
/// What a pixel consists of. Rgb565 has red in the high bits of a 16-bit number. Depth is only for render textures.
/// </summary>
public enum TextureFormat { Rgba8, Rg8, R8, Rgb565, Rgba16, RgbaHalf, RgbaFloat, RFloat, Depth }
