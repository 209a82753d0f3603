namespace Kelmora.Content.Models;

/// <summary>The colours of a body and its clothes.</summary>
public readonly record struct Outfit(Color Skin, Color Chest, Color Sleeves, Color Trousers, Color Boots)
{
    public bool IsAsleep { get; init; }

    public Color Hair { get; init; } = Color.Hex(0x4A3A2C);

    /// <summary>The colour of the forearms, if they are bare.</summary>
    public Color? Forearms { get; init; }

    /// <summary>The group of colours in which a crowd wears the clothes.</summary>
    public int Dye { get; init; }

    public static readonly Color Boot = Color.Hex(0x35312E);
}
