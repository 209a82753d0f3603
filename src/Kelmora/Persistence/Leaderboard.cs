namespace Kelmora.Persistence;

/// <summary>A list of best scores that players share.</summary>
[StandIn]
public class Leaderboard : Asset
{
    /// <summary>What a score is multiplied with before it is told.</summary>
    public int MultiplierBase = 1;

    public long BestLocalScore { get; private set; }

    public virtual void NotifyScoreAchieved(long score) => BestLocalScore = Math.Max(BestLocalScore, score);
}
