namespace Kelmora.Persistence;

/// <summary>What is known of the hero of another player.</summary>
public sealed class NetHero
{
    public string Id = "";
    public string Name = "";

    /// <summary>The hero's outfit, as a save document of its own.</summary>
    public byte[]? PlayerFitout;

    public Color32 Color = Color32.White;
}
