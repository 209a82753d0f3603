/*
 * Simulates the particles of one erosion pass without changing the ground. ParticleSimJob.Run
 * seeds a Generator for one particle, has InitializerData choose its start and first push, then
 * walks it over the cells along the slope. Visited cells go into Positions and the finished
 * particle into Particles, at places computed from the particle's index, so batches can run side
 * by side. ApplyHeight reads both arrays and has to be scheduled after this job.
 */
using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

public partial class HTE_Erosion
{
    /// <param name="PositionCount">The index of the particle's last sample.</param>
    private readonly record struct Particle(Vector2 StartPosition, Vector2 Velocity, int PositionCount);

    /// <summary>A cell that a particle has passed.</summary>
    /// <param name="Speed">The speed in tenths.</param>
    private readonly record struct PositionSample(PointH Point, int Speed);

    /// <summary>Random numbers that are the same for the same seed.</summary>
    private struct Generator(int seed)
    {
        private uint _state = Advance((uint)seed);

        /// <summary>A random number from 0 to below 1.</summary>
        public float NextFloat()
        {
            // The upper 23 bits of the state become the fraction of a float from 1 to below 2.
            // State 0x80000000 gives 1.5, so 0.5 is returned.
            var next = BitConverter.UInt32BitsToSingle(0x3F800000 | (_state >> 9)) - 1;
            _state = Advance(_state);
            return next;
        }

        public int NextInt()
        {
            var next = unchecked((int)(_state - 1));
            _state = Advance(_state);
            return next;
        }

        /// <summary>A random direction, of length 1.</summary>
        public Vector2 NextDirection()
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * NextFloat());
            return new Vector2(cos, sin);
        }

        private static uint Advance(uint state)
        {
            state ^= state << 13;
            state ^= state >> 17;
            state ^= state << 5;
            return state;
        }
    }

    /// <summary>How particles start.</summary>
    private struct InitializerData
    {
        public Vector2 Position;
        public float Spread;
        public Vector2 MapSize;
        public RangeMasking Range;
        public float InitialVelocityRandom;
        public Vector2 InitialVelocityBias;

        public readonly Particle InitialiseParticle(Generator random)
        {
            Vector2 place;
            if (Range.Range.Enabled)
            {
                var way = random.NextDirection();
                var share = random.NextFloat();
                // Sharpness blends two spreads. At 0 the distance grows evenly with share, which
                // crowds the middle; at 1 the root covers the disc evenly. A share of 0.25 lands
                // at 0.25 or 0.5 of Spread.
                place = Position + way * (Spread * (share + (MathF.Sqrt(share) - share) * Range.Sharpness));
            }
            else
            {
                place = new Vector2(random.NextFloat(), random.NextFloat()) * MapSize;
            }

            var direction = random.NextDirection();
            // The root spreads the random pushes evenly over a disc, which the bias then shifts.
            return new Particle(
                place, direction * (MathF.Sqrt(random.NextFloat()) * InitialVelocityRandom) + InitialVelocityBias, 0);
        }
    }

    /// <summary>Lets each particle run downhill. Heights are only read.</summary>
    private struct ParticleSimJob : IJobBatch
    {
        public int Seed;
        public int PositionsPerParticle;
        public HTerrainSystem.HeightData.Unsafe HeightMap;
        public NativeArray<Particle> Particles;
        public NativeArray<PositionSample> Positions;
        public float Momentum;
        public float Jitter;
        public InitializerData Initialiser;

        public readonly void Execute(int start, int count)
        {
            for (var i = start; i < start + count; i++)
                Run(i);
        }

        private readonly void Run(int i)
        {
            // The seed depends on the particle's index and not on its batch, so the result is the
            // same however the work is split.
            var random = new Generator(unchecked(Seed ^ (i * 1235623 + 12356230)));
            var particle = Initialiser.InitialiseParticle(random);
            var place = particle.StartPosition / HeightMap.Scale.ToFloat();
            for (var step = 0; step < PositionsPerParticle; step++)
            {
                var cell = PointH.FromFloat(place);
                // Tested before the normal is read. A particle that starts off the map keeps
                // PositionCount 0, and ApplyHeight passes over it.
                if (!HeightMap.IsInBounds(cell))
                    break;

                // Keeps the speed of arrival, before this cell's slope acts on it; 0.37 is stored
                // as 3.
                Positions[i * PositionsPerParticle + step] = new PositionSample(cell, (int)(10 * particle.Velocity.Length()));
                var fall = HeightMap.ComputeLocalNormalF(cell).XZ();
                // Momentum blends from the slope alone at 0 to the old velocity alone at 1.
                var velocity = fall + Momentum * (particle.Velocity - fall) + Jitter * random.NextDirection();
                particle = particle with { Velocity = velocity, PositionCount = step };

                // On level ground a particle without a push comes to rest.
                var speed = velocity.Length();
                // Written as a negation so that NaN ends the walk too.
                if (!(speed > 0))
                    break;

                // A step has length 1 at every speed, so it can end in the same cell again.
                place += velocity / speed;
            }

            Particles[i] = particle;
        }
    }
}
