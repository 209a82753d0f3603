namespace Kelmora.Mathematics;

partial class SplineBase
{
    /// <summary>A point of the network, in spline space. Its id is its index in <see cref="Nodes"/>.</summary>
    public struct Node
    {
        public Vector3 Position;

        /// <summary>The direction of the path at the node. Its length matters only to Bezier links.</summary>
        public Vector3 Direction;

        public Vector3 Up;

        /// <summary>The ids of the nodes that the links from here lead to; empty at the end of a path.</summary>
        public int[] NextNodes;

        /// <summary>
        /// The index of the node's first link in <see cref="LinkCaches"/>, set by <see cref="UpdateCacheValues"/>.
        /// </summary>
        public int LinkI;

        public Node(Vector3 position, Vector3 direction, params int[] nextNodes)
        {
            Position = position;
            Direction = direction;
            Up = Vector3.UnitY;
            NextNodes = nextNodes;
        }

        internal readonly int ComputeHash()
        {
            var hash = new HashCode();
            hash.Add(Position);
            hash.Add(Direction);
            hash.Add(Up);
            hash.Add(LinkI);
            foreach (var next in NextNodes.AsSpan())
                hash.Add(next);
            return hash.ToHashCode();
        }
    }

    /// <summary>The length of a link, and the index of its first value in <see cref="CacheValues"/>.</summary>
    public record struct LinkCache(float Distance, int NodeCacheI);
}
