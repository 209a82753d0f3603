using Kelmora.Mathematics;

namespace Kelmora.Zombies;

/// <summary>The roads of the horde, and what each of their nodes means for the bases.</summary>
public class ZombiePathing : Pathing
{
    private const int MaskBits = 63;

    /// <summary>What was authored about each node, in the order of the nodes; null where there is nothing.</summary>
    public ZC_PathMeta?[] Metas = [];

    private NodeMetadata[] _metadata = [];

    /// <summary>The bases that matter for a node. Each mask has one bit for each base.</summary>
    public struct NodeMetadata
    {
        /// <summary>Zombies go there only once one of these bases is lit.</summary>
        public ulong BlacklistMoveMask;

        /// <summary>No zombie appears on the way there while one of these bases is lit.</summary>
        public ulong SpawnBlacklistMask;

        /// <summary>Attackers of these bases come this way. Other zombies appear there only while one of the bases is lit.</summary>
        public ulong SpawnWhitelistMask;

        /// <summary>The bases that zombies attack from here on.</summary>
        public ulong AttackBaseMask;
    }

    public static ulong GetBaseBit(int segmentId) => 1UL << (segmentId & MaskBits);

    public NodeMetadata GetNodeMetadata(int nodeId) => nodeId < _metadata.Length ? _metadata[nodeId] : default;

    /// <summary>Reads what was authored about the nodes. Called once the bases have their ids.</summary>
    public void UpdateMetadata()
    {
        _metadata = new NodeMetadata[Nodes.Length];
        for (var i = 0; i < _metadata.Length && i < Metas.Length; i++)
            _metadata[i] = Metas[i]?.CreateMetadata() ?? default;
    }
}
