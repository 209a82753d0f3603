namespace Kelmora.Missions;

/// <summary>The text of a journal.</summary>
public sealed class LoreEntry : Asset
{
    public string Content = "";
}
