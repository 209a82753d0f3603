/*
 * Computes repeatable gradient noise in two and three dimensions, and a hash of a single integer.
 * For a position it finds the lattice cell, picks a direction for each corner by hashing the
 * corner and the seed, and multiplies that direction with the offset from the corner. The corner
 * results are then blended with smoothed weights. The table of directions is filled once and only
 * read afterwards, so calls share no changing state. The Voronoi patches use the same cell rule
 * and the integer hash.
 */
namespace Kelmora.Mathematics;

public static partial class CoherentNoise
{
    /// <summary>Smooth noise between the points of a lattice, and noise of single numbers.</summary>
    public static class Utils
    {
        private const int HashX = 1619;
        private const int HashY = 31337;
        private const int HashZ = 6971;
        private const int HashSeed = 1013;
        private const int HashShift = 8;
        private const float GradientScale = 2.12f;

        /// <summary>256 directions, each as three numbers and a zero.</summary>
        private static readonly float[] Randoms = CreateRandoms();

        /// <summary>Smooth noise, about -1 to 1. It is 0 where all coordinates are whole numbers.</summary>
        public static float GradientCoherentNoise3D(float x, float y, float z, long seed)
        {
            // At x = 0 the cell is -1 and the offset within it 1, so the curve gives the upper
            // corner the full weight. The offset from that corner is 0, which keeps the noise
            // continuous there.
            int x0 = GetCell(x), y0 = GetCell(y), z0 = GetCell(z);
            int x1 = x0 + 1, y1 = y0 + 1, z1 = z0 + 1;
            float xs = MapCubicSCurve(x - x0), ys = MapCubicSCurve(y - y0), zs = MapCubicSCurve(z - z0);

            var low = InterpolateLinear(
                InterpolateLinear(GradientNoise3D(x, y, z, x0, y0, z0, seed), GradientNoise3D(x, y, z, x1, y0, z0, seed), xs),
                InterpolateLinear(GradientNoise3D(x, y, z, x0, y1, z0, seed), GradientNoise3D(x, y, z, x1, y1, z0, seed), xs),
                ys);
            var high = InterpolateLinear(
                InterpolateLinear(GradientNoise3D(x, y, z, x0, y0, z1, seed), GradientNoise3D(x, y, z, x1, y0, z1, seed), xs),
                InterpolateLinear(GradientNoise3D(x, y, z, x0, y1, z1, seed), GradientNoise3D(x, y, z, x1, y1, z1, seed), xs),
                ys);
            return InterpolateLinear(low, high, zs);
        }

        /// <inheritdoc cref="GradientCoherentNoise3D"/>
        public static float GradientCoherentNoise2D(float x, float y, long seed)
        {
            // Four corners are enough: the result equals the 3D noise at z = 0, where the z terms
            // vanish.
            int x0 = GetCell(x), y0 = GetCell(y);
            int x1 = x0 + 1, y1 = y0 + 1;
            float xs = MapCubicSCurve(x - x0), ys = MapCubicSCurve(y - y0);

            return InterpolateLinear(
                InterpolateLinear(GradientNoise2D(x, y, x0, y0, seed), GradientNoise2D(x, y, x1, y0, seed), xs),
                InterpolateLinear(GradientNoise2D(x, y, x0, y1, seed), GradientNoise2D(x, y, x1, y1, seed), xs),
                ys);
        }

        /// <summary>A value from -1 to 1 that looks random, but depends only on x.</summary>
        public static float ValueNoise1D(int x) => 1 - ValueNoise1DInt(x) / 1073741824f;

        public static long ValueNoise1DInt(int x)
        {
            var m = x & int.MaxValue;
            m ^= m >> 13;
            // The products may wrap round; the mask clears the sign, leaving 0 to 2147483647. For
            // x = 0 this is 1376312589, which ValueNoise1D turns into about -0.28.
            return (m * (m * m * 60493 + 19990303) + 1376312589) & int.MaxValue;
        }

        public static float InterpolateLinear(float a, float b, float position) => (1 - position) * a + position * b;

        /// <summary>
        /// Maps 0 to 0, 0.25 to 0.15625 and 1 to 1. The slope is 0 at both ends, so neighbouring
        /// cells join without a crease.
        /// </summary>
        public static float MapCubicSCurve(float value) => value * value * (3 - 2 * value);

        /// <summary>
        /// The lattice cell of a coordinate. Zero and whole negative numbers belong to the cell below.
        /// </summary>
        internal static int GetCell(float coordinate) => coordinate > 0 ? (int)coordinate : (int)coordinate - 1;

        private static float GradientNoise3D(float fx, float fy, float fz, int ix, int iy, int iz, long seed)
        {
            var gradient = GetGradient(HashX * ix + HashY * iy + HashZ * iz + HashSeed * (int)seed);
            return ((fx - ix) * gradient[0] + (fy - iy) * gradient[1] + (fz - iz) * gradient[2]) * GradientScale;
        }

        private static float GradientNoise2D(float fx, float fy, int ix, int iy, long seed)
        {
            var gradient = GetGradient(HashX * ix + HashY * iy + HashSeed * (int)seed);
            return ((fx - ix) * gradient[0] + (fy - iy) * gradient[1]) * GradientScale;
        }

        /// <summary>
        /// Folds higher bits into the low eight, which select one of 256 entries even for a
        /// negative hash. A hash of 1619 gives entry 85, at offset 340.
        /// </summary>
        private static ReadOnlySpan<float> GetGradient(int hash) => Randoms.AsSpan(((hash ^ (hash >> HashShift)) & 0xFF) * 4, 4);

#pragma warning disable RS0030 // The table has to be the same in every run.
        private static float[] CreateRandoms()
        {
            // The seed and the order of the draws, height before angle, fix the table; changing
            // either changes all gradient noise.
            var random = new Random(1);
            var values = new float[256 * 4];
            for (var i = 0; i < values.Length; i += 4)
            {
                // An even spread of height and angle is an even spread over the sphere.
                var height = random.NextSingle() * 2 - 1;
                var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
                // Gives each direction a length of 1.
                var radius = MathF.Sqrt(1 - height * height);
                values[i] = cos * radius;
                values[i + 1] = sin * radius;
                values[i + 2] = height;
            }

            return values;
        }
#pragma warning restore RS0030
    }
}
