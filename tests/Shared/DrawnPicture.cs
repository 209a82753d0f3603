using SkiaSharp;

namespace Kelmora.Testing;

/// <summary>The pixels of a drawn picture, with the origin at the lower left.</summary>
public sealed record DrawnPicture(int Width, int Height, Color32[] Pixels)
{
    public Color32 this[int x, int y] => Pixels[y * Width + x];

    public Color32 Middle => this[Width / 2, Height / 2];

    public int Count(Func<Color32, bool> family)
    {
        var count = 0;
        foreach (var pixel in Pixels)
            if (family(pixel))
                count++;
        return count;
    }

    public static bool IsRed(Color32 c) => c.R > 60 && c.R > c.G * 2 && c.R > c.B * 2;
    public static bool IsGreen(Color32 c) => c.G > 60 && c.G > c.R * 2 && c.G > c.B * 2;
    public static bool IsBlue(Color32 c) => c.B > 60 && c.B > c.R * 2 && c.B > c.G * 2;
    public static bool IsMagenta(Color32 c) => c.R > 200 && c.B > 200 && c.G < 50;

    public void Save(string path)
    {
        using var bitmap = new SKBitmap(Width, Height);
        for (var y = 0; y < Height; y++)
            for (var x = 0; x < Width; x++)
                bitmap.SetPixel(x, Height - 1 - y, new SKColor(this[x, y].R, this[x, y].G, this[x, y].B));
        using var file = System.IO.File.Create(path);
        bitmap.Encode(file, SKEncodedImageFormat.Png, 100);
    }
}
