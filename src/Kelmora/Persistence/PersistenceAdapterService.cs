namespace Kelmora.Persistence;

/// <summary>Keeps saves at the games service, as copies in the cloud.</summary>
public sealed partial class PersistenceAdapterService : PersistenceAdapter, IPersistenceListInterface
{
    private IReadOnlyList<SavedGame>? _gameList;
    private Action? _onListUpdated;
    private bool _hasFirstRead;

    public static PersistenceAdapterService Instance { get; } = new();

    public override GameSave CreateInstance(string key) => new ServiceInstance(key);

    /// <summary>Lists the saves at the service. The list is empty while the player is signed out.</summary>
    public override ListAwaiter GetSaves()
    {
        _gameList = null;
        if (!GamesService.IsLoggedIn || GamesService.SavedGames is not { } client)
            return default;
        var isFresh = _hasFirstRead;
        _hasFirstRead = true;
        client.FetchAll(isFresh, (_, games) =>
        {
            _gameList = games;
            InvokeAndNull(ref _onListUpdated);
        });
        return new(this, 0);
    }

    /// <summary>The header of the save with the key, as of the last listing.</summary>
    public override GameMeta TryGetMeta(string key)
    {
        foreach (var game in _gameList ?? [])
            if (game.Name == key)
                return MetaOf(game);
        return default;
    }

    public bool GetTaskComplete(int taskId) => _gameList is not null;
    public void RegisterCallback(int taskId, Action continuation) => _onListUpdated += continuation;

    public void GetItems(ICollection<string> items)
    {
        foreach (var game in _gameList ?? [])
            items.Add(game.Name);
    }

    private static GameMeta MetaOf(SavedGame game) => UnpackMeta(game.Description, ..game.Description.Length);
}
