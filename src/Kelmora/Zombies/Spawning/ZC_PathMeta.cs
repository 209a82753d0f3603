using Kelmora.Bases;

namespace Kelmora.Zombies;

/// <summary>What a node of the horde's roads means to the bases.</summary>
public class ZC_PathMeta : Component
{
    public Modes Mode;

    /// <summary>Nobody goes here before one of these is lit.</summary>
    public BaseSegment[] BlacklistMove = [];

    /// <summary>Attackers of these rise on the way here.</summary>
    public BaseSegment[] WhitelistSpawn = [];

    /// <summary>Nobody rises on the way here while one of these is lit.</summary>
    public BaseSegment[] BlacklistSpawn = [];

    /// <summary>From here on these are attacked.</summary>
    public BaseSegment[] AttackBases = [];

    public enum Modes
    {
        None = 0,

        /// <summary>Nobody ever rises on the way here.</summary>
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
