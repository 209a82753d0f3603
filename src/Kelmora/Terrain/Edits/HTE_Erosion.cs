using Kelmora.Foundation;

namespace Kelmora.Terrain;

/// <summary>
/// Wears the land down as water would: particles run downhill from around the edit's place, take ground along where they run
/// fast, leave it where they slow down, and can paint the beds that many of them took.
/// </summary>
public sealed partial class HTE_Erosion : HTE_ComponentBase
{
    /// <summary>Where particles start. Without sharpness most start near the middle.</summary>
    public RangeMasking Range = 10;
    public PaintData[] Layers = [new(null, 1)];
    public float HeightIntensity = 1;

    /// <summary>How often the particles run. Each time they go over the ground that the last ones have left.</summary>
    public int Iterations = 10;
    public int ParticleCount = 100;

    /// <summary>How much of its speed a particle keeps from cell to cell.</summary>
    public float ParticleMomentum = 0.2f;
    public float ParticleInitialVelocityRandom = 0.5f;
    public float ParticleJitter = 0.1f;

    /// <summary>How many cells a particle passes at most.</summary>
    public int ParticleLength = 20;

    /// <summary>What a particle brings along, in 32nds of a metre.</summary>
    public int InitialDeposit;
    public float DepositIntensity = 0.25f;

    /// <summary>How far the beds are blurred before they are painted, in cells.</summary>
    public int BlurFilter = 1;

    public float MaxDistance => Range.Range.Enabled ? Range.Range.Amount : HTE_Mound.Everywhere;

    // Beds are painted only where the blur finds all its cells, on both sides.
    internal override int Reach => 2 * BlurFilter + 3;

    private bool PaintsLayer => Array.Exists(Layers, paint => paint.Layer is not null);

    public override int GetHashCode()
    {
        var hash = unchecked(Range.GetHashCode() + HeightIntensity.GetHashCode());
        foreach (var (layer, threshold) in Layers)
            hash = unchecked(hash + (layer?.InstanceId ?? 0) + threshold.GetHashCode());

        return hash;
    }

    public override AffectedRange Prepare(HTerrainSystem.HeightData heights)
    {
        // A trail can lead a full length away from the last place to start.
        var reach = MaxDistance + ParticleLength * heights.Scale.ToFloat();
        return new AffectedRange(
            AffectedRange.Around(Transform.Position, reach), reach,
            paintLayer: true, paintHeight: true, readsLayer: PaintsLayer, readsHeight: HeightIntensity > 0);
    }

    public override JobHandle Apply(JobHandle dependency, HTerrainSystem.HeightData heights, ref ApplicationContext context)
    {
        var area = context.Range;
        var particles = new NativeArray<Particle>(ParticleCount);
        var positions = new NativeArray<PositionSample>(ParticleLength * ParticleCount);
        var weights = new NativeArray<float>(area.Width * area.Height);
        var active = new NativeArray<RectInt>([RectInt.FromMinMax(int.MaxValue / 2, int.MaxValue / 2, int.MinValue / 2, int.MinValue / 2)]);

        var scale = heights.Scale.ToFloat();
        var effectiveSeed = GetSeed();
        var seeds = new Generator(effectiveSeed);
        var start = new InitializerData
        {
            Position = Transform.Position.XZ(),
            Spread = Range.Range.Amount,
            MapSize = new Vector2(heights.Width, heights.Height) * scale,
            Range = Range,
            InitialVelocityRandom = ParticleInitialVelocityRandom,
            InitialVelocityBias = -Transform.Up.XZ(),
        };
        for (var pass = 0; pass < Iterations; pass++)
        {
            dependency = new ParticleSimJob
            {
                Seed = seeds.NextInt(),
                PositionsPerParticle = ParticleLength,
                HeightMap = heights,
                Particles = particles,
                Positions = positions,
                Momentum = ParticleMomentum,
                Jitter = ParticleJitter,
                Initialiser = start,
            }.ScheduleBatch(ParticleCount, 1, dependency);
            dependency = new ApplyHeight
            {
                PositionsPerParticle = ParticleLength,
                HeightMap = heights,
                DirtyRange = area,
                Seed = effectiveSeed,
                DepositInitial = InitialDeposit,
                DepositIntensity = DepositIntensity,
                HeightIntensity = HeightIntensity,
                Particles = particles,
                Positions = positions,
                Weights = weights,
                ActiveRange = active,
            }.Schedule(dependency);
        }

        foreach (var (layer, threshold) in Layers)
        {
            if (layer is null)
                continue;

            var type = ClaimType(context, layer);
            if (type < 0)
                Log.Error($"Failed to find layer {layer}", this);

            var rows = area.Height - 2 * BlurFilter;
            if (type <= 0 || rows <= 0)
                continue;

            dependency = new ApplyType
            {
                HeightMap = heights,
                Range = area,
                ActiveRange = active,
                TypeId = (byte)type,
                Threshold = threshold * Iterations * ParticleCount / 100,
                BlurFilter = BlurFilter,
                Weights = weights,
            }.ScheduleBatch(rows, 2, dependency);
        }

        return dependency;
    }

    internal override void ClaimTypes(in ApplicationContext context)
    {
        foreach (var (layer, _) in Layers)
        {
            if (layer is not null)
                ClaimType(context, layer);
        }
    }

    /// <summary>A kind of ground with which beds are painted.</summary>
    /// <param name="Threshold">The share of all steps, in hundredths, that must have gone over a cell.</param>
    public readonly record struct PaintData(HTerrainLayer? Layer, float Threshold);
}
