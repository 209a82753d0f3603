namespace Kelmora.Persistence;

/// <summary>A list of best scores: it takes those of this run, tells them when the player is signed in, and loads what others have reached.</summary>
public class Leaderboard : Asset, GamesService.IOnLoginCallback
{
    // Panels ask whenever they open.
    private static readonly TimeSpan RefreshPause = TimeSpan.FromSeconds(2);

    /// <summary>What the games service calls it.</summary>
    public string ServiceId = "";

    /// <summary>What a score is multiplied with before it is told.</summary>
    public int MultiplierBase = 1;

    private DateTime _lastRefreshTime;
    private Action? _onScoresChanged;

    /// <summary>Hears when scores have been loaded.</summary>
    public interface IOnScoresCallback
    {
        void NotifyScoresChanged();
    }

    public long BestLocalScore { get; private set; }

    /// <summary>As of the last refresh, the highest first.</summary>
    public IReadOnlyList<BoardScore> Scores { get; private set; } = [];

    /// <summary>It hears when the player signs in.</summary>
    public bool IsRegistered { get; private set; }

    public TimeSpan TimeSinceRefresh => Clock.UtcNow - _lastRefreshTime;

    /// <summary>Loads the scores; silently it asks nobody to sign in.</summary>
    public void Require(bool silent)
    {
        if (silent && !GamesService.IsLoggedIn)
            return;
        GamesService.Login(silent: false);
        if (!SetRegistered(true) && GamesService.IsLoggedIn && TimeSinceRefresh >= RefreshPause)
            Refresh();
    }

    /// <summary>False when it is so already.</summary>
    public bool SetRegistered(bool enable)
    {
        if (enable == IsRegistered)
            return false;
        IsRegistered = enable;
        GamesService.RegisterOnLogin(this, enable, prewarm: true);
        return true;
    }

    public void Refresh()
    {
        _lastRefreshTime = Clock.UtcNow;
        GamesService.GetLeaderboard(ServiceId, scores =>
        {
            Scores = scores;
            NotifyScoresChanged();
        });
    }

    public virtual void NotifyLoginResult(bool isSignedIn)
    {
        if (isSignedIn)
            Refresh();
        PushState();
    }

    /// <summary>Tells the best score of this run.</summary>
    public void PushState()
    {
        if (BestLocalScore == 0 || !GamesService.IsLoggedIn || string.IsNullOrEmpty(ServiceId))
            return;
        Log.Message($"Submitting {BestLocalScore} to {Name}");
        GamesService.SetLeaderboard(ServiceId, BestLocalScore);
    }

    /// <summary>A score reached while nobody is signed in waits until somebody is.</summary>
    public void NotifyScoreAchieved(long score)
    {
        BestLocalScore = Math.Max(BestLocalScore, score);
        PushState();
        SetRegistered(true);
    }

    public void RegisterOnScoresChanged(IOnScoresCallback listener, bool enable, bool prewarm = false)
    {
        _onScoresChanged -= listener.NotifyScoresChanged;
        if (!enable)
            return;
        _onScoresChanged += listener.NotifyScoresChanged;
        if (prewarm)
            listener.NotifyScoresChanged();
    }

    public void NotifyScoresChanged() => _onScoresChanged.Each(static listener => listener());
}
