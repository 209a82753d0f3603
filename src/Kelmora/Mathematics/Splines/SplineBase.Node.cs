namespace Kelmora.Mathematics;

partial class SplineBase
{
    /// <summary>A place of the network, in spline space; its id is its index.</summary>
    public struct Node
    {
        public Vector3 Position;

        /// <summary>Tangent; its length matters to Bezier links only.</summary>
        public Vector3 Direction;

        public Vector3 Up;

        /// <summary>The node's links in order; none at the end of a path.</summary>
        public int[] NextNodes;

        /// <summary>Baked: the first of the node's links in <see cref="LinkCaches"/>.</summary>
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
            foreach (int next in NextNodes.AsSpan())
                hash.Add(next);
            return hash.ToHashCode();
        }
    }

    /// <summary>The length of a link as walkers measure it, and where its shape values begin.</summary>
    public record struct LinkCache(float Distance, int NodeCacheI);
}
