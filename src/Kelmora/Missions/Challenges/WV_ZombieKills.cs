/*
 * Adds up the counts of the chosen templates each time the value is asked for; a kill only
 * announces a change.
 */
using Kelmora.Units;
using Kelmora.Zombies;

namespace Kelmora.Missions;

/// <summary>How many sleepers of some kinds have sat down.</summary>
public sealed class WV_ZombieKills : WV_ChallengeValue
{
    public EZombie[] ZombieTemplates = [];

    private int[]? _templateIds;

    public override int ComputeValue()
    {
        if (ChallengeSystem is not { World.ZombieSystem: { } zombies } system)
            return 0;
        // Looked up once and kept. A template that is not found gets -1, which as uint is
        // 4294967295 and so fails the range check below.
        _templateIds ??= Array.ConvertAll(ZombieTemplates, template => Array.IndexOf(zombies.Templates, template));
        var sum = 0L;
        foreach (var id in _templateIds)
            if ((uint)id < (uint)system.Statistics.ZombiesKilled.Length)
                sum += system.Statistics.ZombiesKilled[id];
        // The sum is a long, so that adding uint counts cannot wrap before it is capped.
        return (int)Math.Min(sum, int.MaxValue);
    }

    protected override void Bind(ChallengeSystem system, bool enable)
    {
        if (enable)
            system.OnZombieKilled += Notify;
        else
            system.OnZombieKilled -= Notify;
    }

    private void Notify(GenericTarget source, uint zombieId) => NotifyValueChanged();
}
