namespace Kelmora.Bases;

/// <summary>A building with a minigame that costs tokens.</summary>
public interface IMinigameBuilding
{
    int TokenCount { get; }
    int MaxTokenCount { get; }

    /// <summary>Takes one token; false when there is none.</summary>
    bool ConsumeToken();

    void DeltaTokens(int amount);
}
