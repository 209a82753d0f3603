namespace Kelmora.Mathematics;

public static partial class CoherentNoise
{
    public static class Generator
    {
        /// <summary>
        /// Divides the plane into irregular patches around random points, one in each cell of a lattice.
        /// </summary>
        public static class Voronoi
        {
            private const int OffsetY = 6278;

            /// <summary>The random point nearest to a position, in whose patch the position lies.</summary>
            public static Vector2 GetVoronoiPosition2D(float x, float y, int seed)
            {
                int xi = Utils.GetCell(x), yi = Utils.GetCell(y);
                var position = new Vector2(x, y);
                var nearest = Vector2.Zero;
                var best = 2147483648f;
                for (var cy = yi - 1; cy <= yi + 1; cy++)
                {
                    for (var cx = xi - 1; cx <= xi + 1; cx++)
                    {
                        var mixed = seed + cx + cy * 65536;
                        var point = new Vector2(cx + Utils.ValueNoise1D(mixed), cy + Utils.ValueNoise1D(mixed + OffsetY));
                        var distance = Vector2.DistanceSquared(point, position);
                        if (distance < best)
                            (best, nearest) = (distance, point);
                    }
                }

                return nearest;
            }
        }
    }
}
