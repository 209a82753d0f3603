namespace Kelmora.Persistence;

/// <summary>Knows the heroes of all players. <see cref="App"/> provides them.</summary>
public sealed class NetworkContext : Component
{
    /// <summary>Provides the heroes; without it there are none.</summary>
    public LocalHeroes? App;

    private readonly System.Threading.Lock _mainThreadLock = new();
    private readonly Dictionary<string, NetHero> _allHeroes = [];
    private Action? _onMainThread;
    private NetHero? _localHero;
    private NetHeroQuery? _recruitableHeroes;

    public bool IsInitialised => App.IsAlive() && App.HaveCome;

    /// <summary>The player's own hero; null until he has one.</summary>
    public NetHero? UserHero => _localHero;
    public string? UserId => _localHero?.Id;
    public string? Username => _localHero?.Name;

    /// <summary>Calls the action in the next frame, on the main thread. Can be called from any thread.</summary>
    public void ExecuteOnMainThread(Action action)
    {
        lock (_mainThreadLock)
            _onMainThread += action;
    }

    public void LoginUser(string id, bool isNew)
    {
        _localHero = RequireHero(id);
        Log.Message($"Setting {(isNew ? "new " : "")}User ID to {id}");
    }

    /// <summary>
    /// Returns the hero with the id, and creates him when there is none. The same id always gives the same object.
    /// </summary>
    public NetHero RequireHero(string id)
    {
        if (!_allHeroes.TryGetValue(id, out var hero))
            _allHeroes[id] = hero = new() { Id = id, Name = id };
        return hero;
    }

    public void UpdateHeroes(NetHeroQuery query, IEnumerable<string> ids)
    {
        query.Items.Clear();
        foreach (var id in ids)
            query.Items.Add(RequireHero(id));
    }

    /// <summary>The heroes that the player can hire; null until the list is loaded.</summary>
    public IReadOnlyList<NetHero>? GetRecruitableHeroes()
    {
        if (_recruitableHeroes is null)
            return null;
        _recruitableHeroes.References = Math.Max(1, _recruitableHeroes.References);
        return _recruitableHeroes.Items;
    }

    /// <summary>
    /// Offers the player's hero, in this outfit, to other players; null withdraws him. Without a network this does
    /// nothing.
    /// </summary>
    public static void SetHeroAvailable(byte[]? outfit) { }

    protected override void OnFirstFrame()
    {
        if (!App.IsAlive())
            return;
        foreach (var hero in App.Heroes)
            _allHeroes[hero.Id] = hero;
        _recruitableHeroes = new();
        UpdateHeroes(_recruitableHeroes, Array.ConvertAll(App.Heroes, static hero => hero.Id));
    }

    protected override void OnFrame()
    {
        Action? actions;
        lock (_mainThreadLock)
            (actions, _onMainThread) = (_onMainThread, null);
        actions.Each(static action => action());
    }
}
