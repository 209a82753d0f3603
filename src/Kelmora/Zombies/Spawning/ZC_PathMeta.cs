using Kelmora.Bases;

namespace Kelmora.Zombies;

/// <summary>What a node of the horde's roads means for the bases.</summary>
public class ZC_PathMeta : Component
{
    public Modes Mode;

    /// <summary>Zombies come here only once one of these bases is lit.</summary>
    public BaseSegment[] BlacklistMove = [];

    /// <summary>Attackers of these bases appear on the way here.</summary>
    public BaseSegment[] WhitelistSpawn = [];

    /// <summary>No zombie appears on the way here while one of these bases is lit.</summary>
    public BaseSegment[] BlacklistSpawn = [];

    /// <summary>The bases that zombies attack from here on.</summary>
    public BaseSegment[] AttackBases = [];

    public enum Modes
    {
        None = 0,

        /// <summary>No zombie ever appears on the way here.</summary>
        NeverSpawn = 1,
    }

    public ZombiePathing.NodeMetadata CreateMetadata() => new()
    {
        BlacklistMoveMask = GetMask(BlacklistMove),
        SpawnWhitelistMask = GetMask(WhitelistSpawn),
        SpawnBlacklistMask = Mode == Modes.NeverSpawn ? ulong.MaxValue : GetMask(BlacklistSpawn),
        AttackBaseMask = GetMask(AttackBases),
    };

    private static ulong GetMask(BaseSegment[] segments)
    {
        var mask = 0UL;
        foreach (var segment in segments)
            mask |= ZombiePathing.GetBaseBit(segment.SegmentId);
        return mask;
    }
}
