namespace Kelmora.Persistence;

/// <summary>
/// The saved games of the player who is signed in, by name. Answers are given on the main thread, possibly during the
/// call.
/// </summary>
public interface ISavedGames
{
    /// <param name="isFresh">Whether to ask the service again instead of using its last answer.</param>
    void FetchAll(bool isFresh, Action<ServiceStatus, IReadOnlyList<SavedGame>> answer);

    /// <summary>
    /// Opens a saved game. Of conflicting versions, the one with the longest play time is used. For an unknown name an
    /// empty saved game is opened.
    /// </summary>
    void Open(string name, Action<ServiceStatus, SavedGame?> answer);

    void Read(SavedGame game, Action<ServiceStatus, byte[]?> answer);
    void Commit(SavedGame game, string description, TimeSpan playTime, byte[] data, Action<ServiceStatus> answer);
    void Delete(SavedGame game);
}

/// <summary>The name, description and play time of a saved game, known without reading it.</summary>
public sealed class SavedGame(string name)
{
    public string Name { get; } = name;
    public string Description { get; set; } = "";
    public TimeSpan PlayTime { get; set; }
}

public enum ServiceStatus
{
    Success = 1,
    Timeout = -1,
    InternalError = -2,
    AuthenticationError = -3,
    BadInput = -4,
}
