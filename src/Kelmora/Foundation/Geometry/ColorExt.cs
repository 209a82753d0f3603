namespace Kelmora.Foundation;

public static class ColorExt
{
    /// <summary>Returns the colour with another alpha.</summary>
    public static Color SetA(this Color c, float a) => c.WithAlpha(a);
}
