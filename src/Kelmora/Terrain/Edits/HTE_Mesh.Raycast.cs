using Kelmora.Foundation;

namespace Kelmora.Terrain;

public partial class HTE_Mesh
{
    private partial struct Applier
    {
        private const int MostCrossings = 1000;

        /// <summary>Follows a straight way from a place in a triangle, until it leaves the mesh or arrives.</summary>
        private readonly Intersection Raycast(int triangle, Vector2 from, Vector2 to)
        {
            for (var crossed = 0; crossed < MostCrossings; crossed++)
            {
                var next = -1;
                for (var edge = 0; edge < 3 && next < 0; edge++)
                {
                    var hit = IntersectEdge(triangle, edge, from, to, out next);
                    if (hit.Distance >= 0)
                        return hit;
                }

                if (next < 0)
                    break;

                triangle = next;
            }

            return Intersection.None with { TriIndex = triangle };
        }

        /// <summary>Where the way leaves a triangle over one of its edges.</summary>
        /// <param name="next">The triangle beyond, if the way goes on there; otherwise -1.</param>
        private readonly Intersection IntersectEdge(int triangle, int edge, Vector2 from, Vector2 to, out int next)
        {
            next = -1;
            var start = Get(triangle + edge).Position2;
            Vector2 side = Get(triangle + (edge + 1) % 3).Position2 - start, way = to - from;
            var crossing = way.Cross(side);
            if (crossing >= 0)
                return Intersection.Invalid;

            float distance = (start - from).Cross(side) / crossing, lerp = (start - from).Cross(way) / crossing;
            if (!(distance >= 0 && lerp is >= 0 and <= 1))
                return Intersection.Invalid;

            if (distance >= 1)
                return Intersection.None with { TriIndex = triangle };

            var twin = Adjacency[triangle + edge];
            if (twin < 0)
                return new Intersection(distance, MathF.Abs(way.Unit().Cross(side.Unit())), lerp, edge, triangle);

            next = twin - twin % 3;
            return Intersection.Invalid;
        }

        /// <summary>The height of the mesh where a way ended.</summary>
        private readonly float ComputeHeight(in Intersection hit, Vector2 place)
        {
            if (hit.EdgeIndex < 0)
                return GetHeight(hit.TriIndex, ComputeWeights(hit.TriIndex, place));

            float start = Get(hit.TriIndex + hit.EdgeIndex).Height, end = Get(hit.TriIndex + (hit.EdgeIndex + 1) % 3).Height;
            return start + (end - start) * hit.EdgeLerp;
        }

        /// <param name="Distance">The part of the way that lies on the mesh: 1 for all of it, -1 for none.</param>
        /// <param name="EdgeDP">How squarely the outline was crossed.</param>
        /// <param name="EdgeLerp">How far along its edge the outline was crossed.</param>
        private readonly record struct Intersection(float Distance, float EdgeDP, float EdgeLerp, int EdgeIndex, int TriIndex)
        {
            public static readonly Intersection Invalid = new(-1, 0, 0, -1, -1);
            public static readonly Intersection None = new(1, 1, 0, -1, -1);
        }
    }
}
