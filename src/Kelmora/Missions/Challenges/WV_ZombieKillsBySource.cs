/*
 * Reads one of three running counts, chosen by Source, and announces a change on every kill.
 */
using Kelmora.Units;

namespace Kelmora.Missions;

/// <summary>How many sleepers were made to sit down: all, or those by the squad or by turrets.</summary>
public sealed class WV_ZombieKillsBySource : WV_ChallengeValue
{
    public Sources Source;

    public enum Sources
    {
        All = 0,
        Player = 1,
        BaseSegment = 2,
    }

    /// <summary>
    /// The total is a uint, so 3000000000 is capped to 2147483647; the other two are ints already.
    /// Without a system the value is 0.
    /// </summary>
    public override int ComputeValue() => ChallengeSystem is not { Statistics: var counts } ? 0 : Source switch
    {
        Sources.All => (int)Math.Min(counts.TotalZombiesKilled, int.MaxValue),
        Sources.Player => counts.PlayerZombieKillCount,
        Sources.BaseSegment => counts.BaseZombieKillCount,
        _ => 0,
    };

    protected override void Bind(ChallengeSystem system, bool enable)
    {
        if (enable)
            system.OnZombieKilled += Notify;
        else
            system.OnZombieKilled -= Notify;
    }

    /// <summary>
    /// The source is not compared, so a turret's kill also announces a change for Player.
    /// </summary>
    private void Notify(GenericTarget source, uint zombieId) => NotifyValueChanged();
}
