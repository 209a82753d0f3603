using System.IO;
using SkiaSharp;

namespace Kelmora.Engine.Devices;

/// <summary>A copy of what the window showed at one moment, with its pixels row by row from the top.</summary>
public sealed class Picture(int width, int height, Color32[] pixels)
{
    public int Width { get; } = width;
    public int Height { get; } = height;

    /// <summary>The colour of a pixel, with x and y counted from the bottom left.</summary>
    public Color32 this[int x, int y] => pixels[(Height - 1 - y) * Width + x];

    public ReadOnlySpan<Color32> Pixels => pixels;

    public void SavePng(string path)
    {
        using var bitmap = new SKBitmap(Width, Height, SKColorType.Rgba8888, SKAlphaType.Opaque);
        System.Runtime.InteropServices.MemoryMarshal.AsBytes(Pixels).CopyTo(bitmap.GetPixelSpan());
        using var file = File.Create(path);
        bitmap.Encode(file, SKEncodedImageFormat.Png, 100);
    }
}
