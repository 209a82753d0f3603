namespace Kelmora.Missions;

/// <summary>The journals of the land.</summary>
public sealed class LoreDisplayCollection : ActivatableDisplayCollection
{
    /// <summary>The texts that can be read in them.</summary>
    public LoreEntry[] Lore = [];
}
