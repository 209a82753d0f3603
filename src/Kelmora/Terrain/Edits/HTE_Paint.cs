/*
 * Holds the settings of a paint edit and turns them into a job. Prepare tells which land is
 * touched and whether heights are read. Apply finds the number of the layer, picks the rows of
 * cells around the edit and schedules an Applier with a copy of the settings. Both take the size
 * of the edit from MaxDistance, which the Applier also uses to cut off far cells.
 */
using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

/// <summary>Paints one kind of ground around the edit's place, as far as the land there is high and level enough.</summary>
public sealed partial class HTE_Paint : HTE_ComponentBase, IHTEComponentLayer
{
    public RangeMasking Range = 10;
    public HeightMasking HeightMask = HeightMasking.Off;
    public NoiseMasking NoiseMask = NoiseMasking.Off;
    public NormalMasking NormalMask = NormalMasking.Gentle;

    /// <inheritdoc cref="HTE_Mound.WorldSpaceNoise"/>
    public bool WorldSpaceNoise;

    /// <summary>The ground to paint; null for the first kind.</summary>
    public HTerrainLayer? Layer;

    /// <summary>True to let the paint end between two cells, where its outline runs.</summary>
    public bool UseComplexEdging;
    public RotationModes RotationMode;

    /// <summary>
    /// Noise can carry the paint past the range, so its intensity widens the distance: a range of
    /// 10 with intensity 0.5 reaches 15. A smaller value here would clip the paint, as the Applier
    /// treats cells from this distance on as outside.
    /// </summary>
    public float MaxDistance => !Range.Range.Enabled ? HTE_Mound.Everywhere
        : Range.Range.Amount * (NoiseMask.Enabled ? 1 + NoiseMask.Intensity.Amount : 1);

    internal override int Reach => 2;

    /// <summary>
    /// Either mask looks at the land's height, so Prepare has to report the read.
    /// </summary>
    private bool ReadsHeight => HeightMask.Enabled || NormalMask.Enabled;

    public HTerrainLayer? GetLayer() => Layer;

    /// <summary>
    /// The sum may wrap around, and a missing layer adds 0.
    /// </summary>
    public override int GetHashCode() => unchecked(
        Range.GetHashCode() + HeightMask.GetHashCode() + NoiseMask.GetHashCode() + NormalMask.GetHashCode() + (Layer?.InstanceId ?? 0));

    /// <summary>Adapts an old edit to the present meaning of its slope mask.</summary>
    public void Upgrade()
    {
        // Each call adds 0.25 again, so an edit should pass through here only once: 0.5 becomes
        // 0.75, and a second call would make it 1.
        if (NormalMask.MinAngle.Enabled)
            NormalMask = NormalMask with { MinAngle = new ToggleRange(NormalMask.MinAngle.Value + 0.25f) };
    }

    public override AffectedRange Prepare(HTerrainSystem.HeightData heights) => new(
        AffectedRange.Around(Transform.Position, MaxDistance), MaxDistance,
        paintLayer: true, paintHeight: false, readsLayer: false, readsHeight: ReadsHeight);

    public override JobHandle Apply(JobHandle dependency, HTerrainSystem.HeightData heights, ref ApplicationContext context)
    {
        // A negative number means that the layer could not be claimed. It does not fit the byte
        // that the Applier takes, so type 0 is painted instead, the same as without a layer.
        var type = Layer is not null ? ClaimType(context, Layer) : 0;
        if (type < 0)
        {
            Log.Error($"Failed to find layer {Layer}", this);
            type = 0;
        }

        var scale = heights.Scale.ToFloat();
        var radius = MaxDistance / scale + (UseComplexEdging ? 1 : 0); // The cells just outside the outline change as well.
        // The iterator counts in cells, so both the place and the radius are divided by the scale.
        var iterator = new HexDirections.RangeIterator(Transform.Position.XZ() / scale, radius, context.Range);
        var rows = iterator.IterationCount1;
        // With no row to paint, nothing is scheduled and the caller's handle goes back unchanged.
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
            NormalMask = NormalMask,
            WorldSpaceNoise = WorldSpaceNoise,
            TypeId = (byte)type,
            Rotation = GetRotation(RotationMode == RotationModes.SelfOrientation),
            RotationMode = RotationMode,
            UseComplexEdging = UseComplexEdging,
            MinimumBlend = Layer?.Fringe ?? 0,
            Iterator = iterator,
        }.ScheduleBatchBetter(rows, HexDirections.RangeIterator.GetBatchCount(rows), dependency);
    }

    internal override void ClaimTypes(in ApplicationContext context)
    {
        // Without a layer Apply paints type 0 and claims nothing, so there is nothing to claim
        // here either.
        if (Layer is not null)
            ClaimType(context, Layer);
    }
}
