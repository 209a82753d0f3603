namespace Kelmora.Persistence;

/// <summary>
/// A games service: knows the player's account, and keeps his achievements, scores and saved games. Answers are given
/// on the main thread, possibly during the call.
/// </summary>
public interface IGamesPlatform
{
    /// <summary>The player who is signed in; null while there is none.</summary>
    GamesUser? LocalUser { get; }

    ISavedGames SavedGames { get; }

    /// <param name="isSilent">
    /// Whether to sign in without asking the player anything. That succeeds only when he has signed in before.
    /// </param>
    /// <param name="answer">Receives whether the player is signed in, and a message for the log.</param>
    void Authenticate(bool isSilent, Action<bool, string> answer);

    void SignOut();

    void ReportProgress(string achievement, double percent);

    /// <summary>The progress of every reported achievement in percent, by its id.</summary>
    IReadOnlyDictionary<string, double> GetProgress();

    void ReportScore(string board, long score);

    /// <summary>Loads the best scores of a leaderboard, the highest first.</summary>
    void LoadScores(string board, Action<IReadOnlyList<BoardScore>> answer);
}

public sealed record GamesUser(string Name);

public readonly record struct BoardScore(string Player, long Score, DateTime Time);
