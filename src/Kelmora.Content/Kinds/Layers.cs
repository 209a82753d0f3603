namespace Kelmora.Content.Kinds;

/// <summary>What an object's colliders are for. A mask is <c>1 &lt;&lt; layer</c>.</summary>
public static class Layers
{
    /// <summary>Belongs to the interface; only its own camera sees models there.</summary>
    public const int Interface = 5;

    /// <summary>Stands for a portrait, out of everybody else's sight.</summary>
    public const int Preview = 6;

    /// <summary>What the camera of the land shows.</summary>
    public const int SeenOnLand = ~(1 << Interface | 1 << Preview);

    /// <summary>Stands on the land and stops rays.</summary>
    public const int World = 8;

    /// <summary>Can be clicked.</summary>
    public const int Pick = 9;

    /// <summary>Slots, turrets and crates, for those that look for one nearby.</summary>
    public const int Slots = 10;
}
