namespace Kelmora.Mathematics;

partial class SplineBase
{
    /// <summary>
    /// A place on a link that can be moved along the network. Its seed decides which way it takes at each fork.
    /// </summary>
    public struct Walker
    {
        private const int MostNodesPerMove = 100;
        private const float ShortestMove = 1e-4f;

        /// <summary>The network to move along; null when no link was found to start on.</summary>
        public SplineBase? Spline;

        /// <summary>The node at which the walker's link starts.</summary>
        public int Id;

        /// <summary>The place on the link: 0 at the node where it starts, 1 at the next.</summary>
        public float Interpolation;

        /// <summary>The low 8 bits choose the link that leaves the current node.</summary>
        public uint Seed;

        public Walker(SplineBase spline, int id) : this(spline, id, DrawSeed())
        {
        }

        public Walker(SplineBase spline, int id, uint seed)
        {
            Spline = spline;
            Id = id;
            Seed = seed;
        }

        public readonly int NextN => (int)((Seed & 0xFF) % (uint)Spline!.Nodes[Id].NextNodes.Length);
        public readonly Node Current => Spline!.Nodes[Id];
        public readonly int NextId => Spline!.Nodes[Id].NextNodes[NextN];
        public readonly Node Next => Spline!.Nodes[NextId];
        public readonly bool IsAtEnd => Interpolation >= 1 && Next.NextNodes.Length == 0;

        public readonly float DistanceToNext => (1 - Interpolation) * LinkDistance;

        private readonly float LinkDistance => Spline!.LinkCaches[Spline.Nodes[Id].LinkI + NextN].Distance;

        /// <summary>A walker at a place on a given link.</summary>
        public static Walker FromNodeLerp(SplineBase spline, int id, int nn, float dp) =>
            new(spline, id, (DrawSeed() & ~0xFFu) | ((uint)nn & 0xFF)) { Interpolation = dp };

        public readonly Vector3 GetPosition() => Spline!.Interpolate(Id, NextN, Interpolation);

        /// <summary>The direction of travel, of length 1.</summary>
        public readonly Vector3 GetForward()
        {
            var way = Spline!.IsStraight(Id, NextN) ? Next.Position - Current.Position : default;
            return (way == default ? Spline.InterpolateF(Id, NextN, Interpolation) : way).Unit();
        }

        public readonly Vector3 GetUp() => Spline!.InterpolateU(Id, NextN, Interpolation);

        /// <summary>The position at a distance ahead. The walker itself is not moved.</summary>
        public readonly Vector3 GetPosition(float progress)
        {
            var ahead = this;
            if (progress > 0)
                ahead.MoveForward(progress);
            return ahead.GetPosition();
        }

        /// <summary>Moves to the next node, or to the end of the last link, and returns the distance moved.</summary>
        public float MoveToNext()
        {
            var distance = DistanceToNext;
            var next = NextId;
            if (Spline!.Nodes[next].NextNodes.Length > 0)
            {
                Interpolation = 0;
                Id = next;
                Seed = BitOperations.RotateRight(Seed, 3);
            }
            else
            {
                Interpolation = 1;
            }

            return distance;
        }

        /// <summary>Moves by a distance. Below 0, it moves back, but only as far as the start of the link.</summary>
        public void MoveForward(float amount)
        {
            if (amount < -ShortestMove)
            {
                Interpolation = Math.Max(Interpolation + amount / LinkDistance, 0);
                return;
            }

            for (var passed = 0; amount > ShortestMove && passed < MostNodesPerMove; passed++)
            {
                var distance = LinkDistance;
                if (distance * (1 - Interpolation) > amount)
                {
                    Interpolation += amount / distance;
                    return;
                }

                amount -= MoveToNext();
                if (IsAtEnd)
                    return;
            }
        }

        /// <summary>Moves within the current link and returns the distance moved.</summary>
        public float MoveForwardNoNext(float amount)
        {
            float distance = LinkDistance, before = Interpolation;
            if (amount < -ShortestMove)
            {
                if (distance * before <= -amount)
                {
                    Interpolation = 0;
                    return -distance * before;
                }

                Interpolation = Math.Max(before + amount / distance, 0);
                return amount;
            }

            if (distance * (1 - before) > amount)
            {
                Interpolation = Math.Min(before + amount / distance, 1);
                return amount;
            }

            Interpolation = 1;
            return distance * (1 - before);
        }

        private static uint DrawSeed() => ((uint)Chance.Range(0, 65536) << 16) | (uint)Chance.Range(0, 65536);
    }

    /// <summary>A walker at the place nearest to a position in spline space; without a spline when there are no links.</summary>
    public Walker GetNearestPosition(Vector3 pos)
    {
        Walker nearest = default;
        var nearestDst2 = float.MaxValue;
        for (var id = 0; id < Nodes.Length; id++)
        {
            var from = Nodes[id].Position;
            for (var k = 0; k < Nodes[id].NextNodes.Length; k++)
            {
                var along = Nodes[Nodes[id].NextNodes[k]].Position - from;
                var t = Vector3.Dot(pos - from, along) / along.LengthSquared();
                var candidate = Walker.FromNodeLerp(this, id, k, Math.Clamp(t, 0, 1));
                var dst2 = Vector3.DistanceSquared(pos, candidate.GetPosition());
                // For a link between two nodes in the same place, t is not a number.
                if (float.IsNaN(t) || !(dst2 < nearestDst2))
                    continue;
                nearestDst2 = dst2;
                nearest = candidate;
            }
        }

        return nearest;
    }
}
