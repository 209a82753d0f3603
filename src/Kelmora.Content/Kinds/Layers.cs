namespace Kelmora.Content.Kinds;

/// <summary>
/// The layers of objects, which decide what sees them and what hits them. A mask is <c>1 &lt;&lt; layer</c>.
/// </summary>
public static class Layers
{
    /// <summary>Models on the interface, which only its own camera sees.</summary>
    public const int Interface = 5;

    /// <summary>Models for portraits, which only the camera of the portrait sees.</summary>
    public const int Preview = 6;

    /// <summary>The mask of the layers that the camera of the land shows.</summary>
    public const int SeenOnLand = ~(1 << Interface | 1 << Preview);

    /// <summary>Things that stand on the land and stop rays.</summary>
    public const int World = 8;

    /// <summary>Things that can be clicked.</summary>
    public const int Pick = 9;

    /// <summary>Slots, turrets and crates, for searches in their neighbourhood.</summary>
    public const int Slots = 10;
}
