namespace Kelmora.Gui;

/// <summary>The colours of something that can be paid, that is too expensive, and that can't be used.</summary>
public sealed class ColourSet : Asset
{
    public Color Normal = Color.White;
    public Color Unaffordable = new(1, 0, 0);
    public Color Disabled = new(0.5f, 0.5f, 0.5f);

    public Color GetColor(bool affordable, bool enabled) => !enabled ? Disabled : affordable ? Normal : Unaffordable;
}
