/*
 * Turns the trails of the particles into changes of the ground. ApplyHeight follows them one by
 * one, moves height between cell and particle, and adds up in Weights how strongly each cell was
 * run over, while ActiveRange grows around those cells. Both arrays carry over from pass to pass.
 * After the last pass, ApplyType blurs the weights and paints the cells that reach Threshold, so
 * it depends on all ApplyHeight jobs being finished.
 */
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

public partial class HTE_Erosion
{
    /// <summary>Moves ground along the trails, one after another, and counts how much ran over each cell.</summary>
    private struct ApplyHeight : IJob
    {
        /// <summary>
        /// Must equal the value given to ParticleSimJob, since it locates each trail in Positions:
        /// with 20, particle 2 begins at index 40.
        /// </summary>
        public int PositionsPerParticle;
        public HTerrainSystem.HeightData.Unsafe HeightMap;
        public RectInt DirtyRange;
        public int Seed;
        public int DepositInitial;
        public float DepositIntensity;
        public float HeightIntensity;
        public NativeArray<Particle> Particles;
        public NativeArray<PositionSample> Positions;
        public NativeArray<float> Weights;

        /// <summary>One rectangle around all cells with a weight; its upper corner is included.</summary>
        public NativeArray<RectInt> ActiveRange;

        public readonly void Execute()
        {
            // One generator serves all trails in turn, so their order is part of the result.
            var random = new Generator(Seed);
            for (var i = 0; i < Particles.Length; i++)
            {
                float carried = DepositInitial;
                var trail = Positions.AsSpan(i * PositionsPerParticle, PositionsPerParticle);
                // Samples past PositionCount may be left over from an earlier pass and must not be
                // read.
                for (var j = 1; j < Particles[i].PositionCount; j++)
                {
                    // Two samples in one cell have no slope between them.
                    if (trail[j - 1].Point != trail[j].Point)
                        carried -= Exchange(trail[j - 1], trail[j].Point, carried, ref random);
                }
            }
        }

        /// <returns>How much the particle left behind.</returns>
        private readonly float Exchange(PositionSample from, PointH to, float carried, ref Generator random)
        {
            ref var height = ref HeightMap.HeightCells[HeightMap.ToIndex(from.Point)].Height;
            var rise = HeightMap.HeightCells[HeightMap.ToIndex(to)].Height - height;
            // Positive leaves ground, negative digs. With Speed 10, DepositIntensity 0.25, nothing
            // carried and a rise of -40, this is 10 / 10.5 * 0.25 * -20, about -4.76, which the
            // particle then carries. At Speed 0 nothing moves.
            var left = from.Speed / (from.Speed + 0.5f) * DepositIntensity * (carried + rise * 0.5f);
            // The random part makes up for the truncation below: at HeightIntensity 1, a left of
            // 0.25 raises the cell by 1 in about a quarter of cases instead of never.
            var change = HeightIntensity * (left + random.NextFloat() * (left < 0 ? -1 : 1));

            var (x, y) = from.Point;
            // Outside the range nothing is written, but the load still changes, so the trail
            // arrives inside with what it picked up on the way.
            if (!DirtyRange.Contains(x, y))
                return left;

            if (!float.IsPositiveInfinity(change))
                height = (short)Math.Clamp(height + MathF.Truncate(change), short.MinValue, short.MaxValue);

            // The 1 makes even a particle at Speed 0 count.
            Weights[x - DirtyRange.X + (y - DirtyRange.Y) * DirtyRange.Width] += from.Speed + 1;
            ref var active = ref ActiveRange[0];
            // The rectangle starts inverted, with its minimum far above its maximum, so the first
            // cell sets both corners.
            active = RectInt.FromMinMax(
                Math.Min(active.XMin, x), Math.Min(active.YMin, y), Math.Max(active.XMax, x), Math.Max(active.YMax, y));
            return left;
        }
    }

    /// <summary>Paints the cells over which many particles ran.</summary>
    private struct ApplyType : IJobBatch
    {
        public HTerrainSystem.HeightData.Unsafe HeightMap;
        public RectInt Range;
        public NativeArray<RectInt> ActiveRange;
        public byte TypeId;
        /// <summary>
        /// Compared with blurred sums of Speed + 1. A layer threshold of 1 with 10 iterations of
        /// 100 particles gives 10.
        /// </summary>
        public float Threshold;
        public int BlurFilter;
        public NativeArray<float> Weights;

        public readonly void Execute(int start, int count)
        {
            // Read here and not when scheduling, because the ApplyHeight jobs fill it only as they
            // run.
            var active = ActiveRange[0];
            // The inset by BlurFilter keeps the blur from reading beyond the edge of Weights. If
            // no cell has a weight, the inverted rectangle leaves the loops empty.
            var firstColumn = Math.Max(Range.XMin + BlurFilter, active.XMin - BlurFilter);
            var lastColumn = Math.Min(Range.XMax - BlurFilter - 1, active.XMax + BlurFilter) - 1;
            var first = Range.YMin + BlurFilter + start;
            var firstRow = Math.Max(first, active.YMin - BlurFilter);
            var lastRow = Math.Min(Math.Min(first + count, Range.YMax - BlurFilter - 1), active.YMax + BlurFilter) - 1;
            for (var y = firstRow; y <= lastRow; y++)
            {
                for (var x = firstColumn; x <= lastColumn; x++)
                {
                    var cell = new PointH(x, y);
                    if (GetBlurredWeight(cell) >= Threshold)
                        HeightMap.TypeCells[HeightMap.ToIndex(cell)].SetType(TypeId, 255);
                }
            }
        }

        private readonly float GetBlurredWeight(PointH centre)
        {
            float sum = 0, shares = 0;
            var area = new HexDirections.HexAreaIterator(centre, BlurFilter);
            while (area.Next())
            {
                // Shares fall as Spread grows: 1, 1/2, 1/3.
                var share = 1f / (area.Spread + 1);
                var (x, y) = area.Current;
                sum += share * Weights[x - Range.X + (y - Range.Y) * Range.Width];
                shares += share;
            }

            // Dividing by the shares keeps an even area at its own weight. Weights 8 at Spread 0
            // and 2 at Spread 1 alone would give 9 / 1.5 = 6.
            return sum / shares;
        }
    }
}
