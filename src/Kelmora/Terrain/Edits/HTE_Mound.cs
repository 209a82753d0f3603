using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

/// <summary>Pulls the ground around the edit's place toward its height, tilted as its object is: hills, pits, level ground.</summary>
public sealed partial class HTE_Mound : HTE_ComponentBase
{
    /// <summary>The distance that is used for a range that is switched off.</summary>
    internal const float Everywhere = 100_000;

    public RangeMasking Range = 10;
    public HeightMasking HeightMask = HeightMasking.Off;
    public NoiseMasking NoiseMask = NoiseMasking.Off;

    /// <summary>True to keep the noise where it is when the edit moves.</summary>
    public bool WorldSpaceNoise;

    public float MaxDistance => Range.Range.Enabled ? Range.Range.Amount * (2 - Range.Sharpness) : Everywhere;

    public override int GetHashCode() =>
        unchecked(Range.GetHashCode() + HeightMask.GetHashCode() + NoiseMask.GetHashCode());

    public override AffectedRange Prepare(HTerrainSystem.HeightData heights) => new(
        AffectedRange.Around(Transform.Position, MaxDistance), MaxDistance,
        paintLayer: false, paintHeight: true, readsLayer: false, readsHeight: HeightMask.Enabled);

    public override JobHandle Apply(JobHandle dependency, HTerrainSystem.HeightData heights, ref ApplicationContext context)
    {
        var scale = heights.Scale.ToFloat();
        var iterator = new HexDirections.RangeIterator(Transform.Position.XZ() / scale, MaxDistance / scale, context.Range);
        var rows = iterator.IterationCount1;
        if (rows <= 0)
            return dependency;

        return new Applier
        {
            HeightMap = heights,
            DirtyRange = context.Range,
            Seed = GetSeed(),
            MaxDistance = MaxDistance,
            Axes = new GroundAxes(Transform.Position, Transform.LocalToWorld.AxisX, Transform.LocalToWorld.AxisZ),
            Range = Range,
            HeightMask = HeightMask,
            NoiseMask = NoiseMask,
            WorldSpaceNoise = WorldSpaceNoise,
            Iterator = iterator,
        }.ScheduleBatchBetter(rows, HexDirections.RangeIterator.GetBatchCount(rows), dependency);
    }
}
