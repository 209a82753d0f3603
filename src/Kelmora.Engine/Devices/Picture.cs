using System.IO;
using SkiaSharp;

namespace Kelmora.Engine.Devices;

/// <summary>What a window showed at one moment, row by row from the top.</summary>
public sealed class Picture(int width, int height, Color32[] pixels)
{
    public int Width { get; } = width;
    public int Height { get; } = height;

    /// <summary>The colour at a place counted from the bottom left, as everywhere on the screen.</summary>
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
