using Kelmora.Mathematics;

namespace Kelmora.Zombies;

/// <summary>The roads of the horde, and what each of their nodes means to the bases.</summary>
public class ZombiePathing : Pathing
{
    private const int MaskBits = 63;

    /// <summary>What was authored about each node, in the order of the nodes; none where there is nothing to say.</summary>
    public ZC_PathMeta?[] Metas = [];

    private NodeMetadata[] _metadata = [];

    /// <summary>One bit for each base.</summary>
    public struct NodeMetadata
    {
        /// <summary>Nobody goes there before one of these bases is lit.</summary>
        public ulong BlacklistMoveMask;

        /// <summary>Nobody rises on the way there while one of these is lit.</summary>
        public ulong SpawnBlacklistMask;

        /// <summary>Attackers of these come this way; others rise there only while one of them is lit.</summary>
        public ulong SpawnWhitelistMask;

        /// <summary>From here on these are attacked.</summary>
        public ulong AttackBaseMask;
    }

    public static ulong GetBaseBit(int segmentId) => 1UL << (segmentId & MaskBits);

    public NodeMetadata GetNodeMetadata(int nodeId) => nodeId < _metadata.Length ? _metadata[nodeId] : default;

    /// <summary>Once the bases have their numbers.</summary>
    public void UpdateMetadata()
    {
        _metadata = new NodeMetadata[Nodes.Length];
        for (var i = 0; i < _metadata.Length && i < Metas.Length; i++)
            _metadata[i] = Metas[i]?.CreateMetadata() ?? default;
    }
}
