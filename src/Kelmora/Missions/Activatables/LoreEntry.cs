namespace Kelmora.Missions;

/// <summary>What somebody wrote down.</summary>
public sealed class LoreEntry : Asset
{
    public string Content = "";
}
