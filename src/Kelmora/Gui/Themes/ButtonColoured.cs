using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>A button that tells by its colour whether it can be paid.</summary>
public sealed class ButtonColoured : Component
{
    // Signs on the face are so much lighter than it.
    private const float Lightening = 0.6f;

    public Image? BtnBG;
    public Graphic? Text;
    public Graphic? Icon;
    public ColourSet? Colours;

    public Color GetDesiredColor(bool affordable, bool enabled) => Colours?.GetColor(affordable, enabled) ?? Color.White;

    /// <param name="fraction">How much of the way the face goes; the signs change at once.</param>
    public void SetState(bool affordable, bool enabled, float fraction = 1) => SetColor(GetDesiredColor(affordable, enabled), fraction);

    public void SetColor(Color colour, float fraction = 1)
    {
        var light = colour + (Color.White - colour) * Lightening;
        if (Text.IsAlive())
            Text.Color = light;
        if (Icon.IsAlive())
            Icon.Color = light;
        if (BtnBG.IsAlive())
            BtnBG.Color = Color.Lerp(BtnBG.Color, colour, fraction);
    }
}
