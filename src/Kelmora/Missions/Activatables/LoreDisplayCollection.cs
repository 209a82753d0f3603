namespace Kelmora.Missions;

/// <summary>The journals of the land.</summary>
public sealed class LoreDisplayCollection : ActivatableDisplayCollection
{
    /// <summary>The texts of the journals.</summary>
    public LoreEntry[] Lore = [];
}
