using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>Colours a button to show whether the player can pay for it.</summary>
public sealed class ButtonColoured : Component
{
    // How much lighter than the button its text and icon are, from 0 to 1 for white.
    private const float Lightening = 0.6f;

    public Image? BtnBG;
    public Graphic? Text;
    public Graphic? Icon;
    public ColourSet? Colours;

    public Color GetDesiredColor(bool affordable, bool enabled) => Colours?.GetColor(affordable, enabled) ?? Color.White;

    /// <param name="fraction">How far the button's colour changes, 0 to 1. Text and icon change at once.</param>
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
