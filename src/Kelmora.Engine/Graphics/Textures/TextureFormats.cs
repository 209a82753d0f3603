/*
 * Gives the pixel size by which Texture sizes its level buffers and checks element types.
 */
namespace Kelmora.Engine.Graphics;

internal static class TextureFormats
{
    /// <summary>
    /// Rgba8, RFloat and Depth reach the default of 4, as would a new format without its own case.
    /// </summary>
    public static int BytesPerPixel(this TextureFormat format) => format switch
    {
        TextureFormat.R8 => 1,
        TextureFormat.Rg8 or TextureFormat.Rgb565 => 2,
        TextureFormat.Rgba16 or TextureFormat.RgbaHalf => 8,
        TextureFormat.RgbaFloat => 16,
        _ => 4,
    };
}
