namespace Kelmora.Engine.Interface;

/// <summary>Where a raster lies in the atlas, in pixels from the lower left corner, and where it belongs relative to its origin.</summary>
internal readonly record struct AtlasPart(int X, int Y, int Width, int Height, int Left = 0, int Bottom = 0)
{
    public Rect TexRect
    {
        get
        {
            var pixel = 1f / Atlas.Size;
            return new(X * pixel, Y * pixel, Width * pixel, Height * pixel);
        }
    }
}
