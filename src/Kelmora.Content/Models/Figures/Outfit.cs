namespace Kelmora.Content.Models;

/// <summary>What a body is painted with.</summary>
public readonly record struct Outfit(Color Skin, Color Chest, Color Sleeves, Color Trousers, Color Boots)
{
    public bool IsAsleep { get; init; }

    public Color Hair { get; init; } = Color.Hex(0x4A3A2C);

    /// <summary>Bare arms from the elbow.</summary>
    public Color? Forearms { get; init; }

    /// <summary>Which colours a crowd wears its clothes in.</summary>
    public int Dye { get; init; }

    public static readonly Color Boot = Color.Hex(0x35312E);
}
