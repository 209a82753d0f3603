namespace Kelmora.Persistence;

/// <summary>The saved games of whoever is signed in, by name. It answers on the main thread, perhaps within the call.</summary>
public interface ISavedGames
{
    /// <param name="isFresh">As they are now, not as they were last heard of.</param>
    void FetchAll(bool isFresh, Action<ServiceStatus, IReadOnlyList<SavedGame>> answer);

    /// <summary>
    /// Of versions that contradict each other it takes the one that was played longest. A name that nothing was kept under opens an empty
    /// game.
    /// </summary>
    void Open(string name, Action<ServiceStatus, SavedGame?> answer);

    void Read(SavedGame game, Action<ServiceStatus, byte[]?> answer);
    void Commit(SavedGame game, string description, TimeSpan playTime, byte[] data, Action<ServiceStatus> answer);
    void Delete(SavedGame game);
}

/// <summary>What is known of a saved game without reading it.</summary>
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
