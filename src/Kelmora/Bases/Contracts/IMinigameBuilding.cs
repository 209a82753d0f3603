namespace Kelmora.Bases;

/// <summary>Lets the player play for tokens.</summary>
public interface IMinigameBuilding
{
    int TokenCount { get; }
    int MaxTokenCount { get; }

    /// <summary>Takes one; false when there is none.</summary>
    bool ConsumeToken();

    void DeltaTokens(int amount);
}
