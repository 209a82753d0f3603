namespace Kelmora.Gui;

/// <summary>
/// A colour and an opacity for each time from 0 to 1, interpolated between keys that are in ascending order.
/// </summary>
public sealed class ColorGradient : Asset
{
    public (Color Color, float Time)[] ColorKeys = [(Color.White, 0), (Color.White, 1)];
    public (float Alpha, float Time)[] AlphaKeys = [(1, 0), (1, 1)];

    public ColorGradient()
    {
    }

    /// <summary>Creates a gradient from one colour to another.</summary>
    public ColorGradient(Color from, Color to)
    {
        ColorKeys = [(from, 0), (to, 1)];
        AlphaKeys = [(from.A, 0), (to.A, 1)];
    }

    public Color Evaluate(float time)
    {
        var color = ColorKeys.Length == 0 ? Color.White : ColorKeys[0].Color;
        for (var i = 1; i < ColorKeys.Length; i++)
            color = Color.Lerp(color, ColorKeys[i].Color, Share(ColorKeys[i - 1].Time, ColorKeys[i].Time, time));
        var alpha = AlphaKeys.Length == 0 ? 1 : AlphaKeys[0].Alpha;
        for (var i = 1; i < AlphaKeys.Length; i++)
            alpha = Scalar.Lerp(alpha, AlphaKeys[i].Alpha, Share(AlphaKeys[i - 1].Time, AlphaKeys[i].Time, time));
        return color.WithAlpha(alpha);
    }

    private static float Share(float from, float to, float time) => time >= to ? 1 : Scalar.InverseLerp(from, to, time);
}
