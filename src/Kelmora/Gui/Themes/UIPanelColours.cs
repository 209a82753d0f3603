using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Gui;

/// <summary>
/// Gives some graphics the colour of the player's present mode. Each stays as much darker or lighter as it was built.
/// </summary>
public sealed class UIPanelColours : Component
{
    public List<Graphic> Graphics = [];
    public Color NormalColor = new(0, 0.39f, 0.62f);
    public Color ExploreColor = new(0.87f, 0.65f, 0);

    private ColourData[]? _data;

    /// <param name="Overlay">The brightness: below 0.5 darker than the normal colour, above 0.5 lighter.</param>
    private readonly record struct ColourData(Color Authored, float Overlay);

    public void SetColor(Color colour)
    {
        _data ??= Read();
        for (var i = 0; i < _data.Length && i < Graphics.Count; i++)
            if (Graphics[i].IsAlive())
                Graphics[i].Color = Shade(colour, _data[i].Overlay);
    }

    protected override void OnCreate() => _data ??= Read();

    private ColourData[] Read()
    {
        var result = new ColourData[Graphics.Count];
        for (var i = 0; i < result.Length; i++)
            result[i] = new(Graphics[i].Color, OverlayOf(Graphics[i].Color));
        return result;
    }

    private float OverlayOf(Color colour)
    {
        var (sum, normal) = (colour.R + colour.G + colour.B, NormalColor.R + NormalColor.G + NormalColor.B);
        return sum < normal ? sum * 0.5f / normal : normal < 3 ? 1 - (3 - sum) * 0.5f / (3 - normal) : 0.5f;
    }

    private static Color Shade(Color colour, float overlay) => (overlay < 0.5f
        ? Color.Lerp(Color.Black, colour, 2 * overlay)
        : Color.Lerp(colour, Color.White, 2 * (overlay - 0.5f))).SetA(colour.A);
}
