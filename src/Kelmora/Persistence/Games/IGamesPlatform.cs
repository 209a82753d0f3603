namespace Kelmora.Persistence;

/// <summary>Knows a player by name, and keeps his achievements, scores and saved games. It answers on the main thread, perhaps within the call.</summary>
public interface IGamesPlatform
{
    /// <summary>Who is signed in; nobody until he was let in.</summary>
    GamesUser? LocalUser { get; }

    ISavedGames SavedGames { get; }

    /// <param name="isSilent">Asks the player nothing: it succeeds only where he was let in before.</param>
    /// <param name="answer">Told whether he is signed in, and what there is to say about it.</param>
    void Authenticate(bool isSilent, Action<bool, string> answer);

    void SignOut();

    void ReportProgress(string achievement, double percent);

    /// <summary>Everything that was reported, by achievement.</summary>
    IReadOnlyDictionary<string, double> GetProgress();

    void ReportScore(string board, long score);

    /// <summary>Gives the best scores, the highest first.</summary>
    void LoadScores(string board, Action<IReadOnlyList<BoardScore>> answer);
}

public sealed record GamesUser(string Name);

public readonly record struct BoardScore(string Player, long Score, DateTime Time);
