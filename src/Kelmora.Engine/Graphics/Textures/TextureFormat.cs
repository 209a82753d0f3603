namespace Kelmora.Engine.Graphics;

/// <summary>What one pixel holds. Rgb565 has red in the high bits of a 16-bit number; Depth is for render textures alone.</summary>
public enum TextureFormat { Rgba8, Rg8, R8, Rgb565, Rgba16, RgbaHalf, RgbaFloat, RFloat, Depth }
