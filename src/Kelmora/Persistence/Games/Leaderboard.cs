namespace Kelmora.Persistence;

/// <summary>
/// A leaderboard: keeps the best score of this run, reports it while the player is signed in, and loads the scores of
/// all players.
/// </summary>
public class Leaderboard : Asset, GamesService.IOnLoginCallback
{
    // A panel asks for the scores each time it opens.
    private static readonly TimeSpan RefreshPause = TimeSpan.FromSeconds(2);

    /// <summary>The id of this leaderboard at the games service.</summary>
    public string ServiceId = "";

    /// <summary>The factor by which a score is multiplied before it is reported.</summary>
    public int MultiplierBase = 1;

    private DateTime _lastRefreshTime;
    private Action? _onScoresChanged;

    /// <summary>Is called when scores have been loaded.</summary>
    public interface IOnScoresCallback
    {
        void NotifyScoresChanged();
    }

    public long BestLocalScore { get; private set; }

    /// <summary>The scores of the last refresh, the highest first.</summary>
    public IReadOnlyList<BoardScore> Scores { get; private set; } = [];

    /// <summary>True when this leaderboard is told when the player signs in.</summary>
    public bool IsRegistered { get; private set; }

    public TimeSpan TimeSinceRefresh => Clock.UtcNow - _lastRefreshTime;

    /// <summary>Loads the scores. The player is asked to sign in unless <paramref name="silent"/> is true.</summary>
    public void Require(bool silent)
    {
        if (silent && !GamesService.IsLoggedIn)
            return;
        GamesService.Login(silent: false);
        if (!SetRegistered(true) && GamesService.IsLoggedIn && TimeSinceRefresh >= RefreshPause)
            Refresh();
    }

    /// <summary>Starts or stops listening for the player's sign-in. Returns false when nothing changes.</summary>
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

    /// <summary>Reports the best score of this run to the games service.</summary>
    public void PushState()
    {
        if (BestLocalScore == 0 || !GamesService.IsLoggedIn || string.IsNullOrEmpty(ServiceId))
            return;
        Log.Message($"Submitting {BestLocalScore} to {Name}");
        GamesService.SetLeaderboard(ServiceId, BestLocalScore);
    }

    /// <summary>Takes a score. While the player is signed out, it is kept until he signs in.</summary>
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
