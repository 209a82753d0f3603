namespace Kelmora.Persistence;

/// <summary>What the game knows of the heroes of other players. Where they come from is the business of its <see cref="App"/>.</summary>
public sealed class NetworkContext : Component
{
    /// <summary>Brings the heroes; without one there are none.</summary>
    public LocalHeroes? App;

    private readonly System.Threading.Lock _mainThreadLock = new();
    private readonly Dictionary<string, NetHero> _allHeroes = [];
    private Action? _onMainThread;
    private NetHero? _localHero;
    private NetHeroQuery? _recruitableHeroes;

    public bool IsInitialised => App.IsAlive() && App.HaveCome;

    /// <summary>The player's own hero among them; none while he has none there.</summary>
    public NetHero? UserHero => _localHero;
    public string? UserId => _localHero?.Id;
    public string? Username => _localHero?.Name;

    /// <summary>Runs in the next frame. May be called from any thread.</summary>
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

    /// <summary>The hero of an id, always the same.</summary>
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

    /// <summary>Whom the player may recruit; none where nobody was asked.</summary>
    public IReadOnlyList<NetHero>? GetRecruitableHeroes()
    {
        if (_recruitableHeroes is null)
            return null;
        _recruitableHeroes.References = Math.Max(1, _recruitableHeroes.References);
        return _recruitableHeroes.Items;
    }

    /// <summary>Lets others hire the player's hero in this outfit, or no longer. On one machine there are no others.</summary>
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
