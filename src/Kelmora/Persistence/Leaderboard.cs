using Kelmora.Foundation;

namespace Kelmora.Persistence;

/// <summary>A list of best scores that players share.</summary>
[StandIn]
public class Leaderboard : Asset
{
    /// <summary>What the games service calls it.</summary>
    public string ServiceId = "";

    /// <summary>What a score is multiplied with before it is told.</summary>
    public int MultiplierBase = 1;

    private readonly List<IOnScoresCallback> _onScoresChanged = [];

    /// <summary>Hears when other scores have arrived.</summary>
    public interface IOnScoresCallback
    {
        void NotifyScoresChanged();
    }

    public long BestLocalScore { get; private set; }

    public virtual void NotifyScoreAchieved(long score) => BestLocalScore = Math.Max(BestLocalScore, score);

    /// <summary>Loads the scores; silently it asks nobody to sign in.</summary>
    public virtual void Require(bool silent) { }

    public virtual void RegisterOnScoresChanged(IOnScoresCallback listener, bool enable, bool prewarm = false)
    {
        _onScoresChanged.AddRemove(listener, enable);
        if (enable && prewarm)
            listener.NotifyScoresChanged();
    }
}
