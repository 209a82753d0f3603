namespace Kelmora.Engine.Interface;

/// <summary>
/// The place of a picture in the atlas, in pixels from the lower left corner. Left and Bottom are its offset from the
/// point at which it is drawn.
/// </summary>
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
