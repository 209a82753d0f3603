namespace Kelmora.Persistence;

/// <summary>The hero of another player, as he is told of.</summary>
public sealed class NetHero
{
    public string Id = "";
    public string Name = "";

    /// <summary>What he wears, as a save document of its own.</summary>
    public byte[]? PlayerFitout;

    public Color32 Color = Color32.White;
}
