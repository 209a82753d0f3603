namespace Kelmora.Gui;

/// <summary>What a thing looks like that can be paid, that is too dear, and that cannot be used.</summary>
public sealed class ColourSet : Asset
{
    public Color Normal = Color.White;
    public Color Unaffordable = new(1, 0, 0);
    public Color Disabled = new(0.5f, 0.5f, 0.5f);

    public Color GetColor(bool affordable, bool enabled) => !enabled ? Disabled : affordable ? Normal : Unaffordable;
}
