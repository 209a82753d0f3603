/*
 * Shapes or paints the cells inside a polygon in two steps. Prepare watches the current polygon,
 * renews the stored nodes and world bounds when their hash no longer matches, and reports which
 * area is read and written. Apply then schedules an Applier over the rows of those bounds, so it
 * depends on an earlier Prepare. Notifications only reset the hash.
 */
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

/// <summary>Levels the ground inside a polygon to the plane of its object, or paints it: yards, fields, ponds.</summary>
public sealed partial class HTE_Polygon : HTE_ComponentBase, IHTEComponentLayer, PolygonSmooth2D.IWatcher
{
    public PolygonSmooth2D? Polygon;

    /// <summary>The ground to paint; null leaves it as it is.</summary>
    public HTerrainLayer? PaintLayer;
    public bool PaintHeight = true;

    /// <summary>How strongly the outline becomes a cliff.</summary>
    public ToggleRange Deformation = ToggleRange.Off;
    public HeightMasking HeightMask = HeightMasking.Off;
    public RotationModes RotationMode;

    private NativeArray<PolygonSmooth2D.Node> _nodes;
    private Rect _range;
    private int _hash;

    /// <summary>The polygon whose changes the edit is told of.</summary>
    private PolygonSmooth2D? _polygon;

    internal override int Reach => IsStamped ? 2 : 0;

    /// <summary>True when the outline has to be finished cell by cell.</summary>
    private bool IsStamped => PaintLayer is not null || Deformation.Enabled;

    public HTerrainLayer? GetLayer() => PaintLayer;

    public override int GetHashCode() => Polygon?.GetHashCode() ?? 0;

    /// <summary>
    /// The stored bounds are in world space, so a move makes them stale. The rebuild itself waits
    /// for the next Prepare.
    /// </summary>
    public override void NotifyTransformChanged() => _hash = 0;

    public void NotifyChanged(PolygonSmooth2D polygon) => _hash = 0;

    public override AffectedRange Prepare(HTerrainSystem.HeightData heights)
    {
        if (!Polygon.IsAlive())
            return AffectedRange.None;

        // The edit leaves the old polygon before it joins the new one, so that a replaced polygon
        // no longer resets the hash.
        if (!ReferenceEquals(_polygon, Polygon))
        {
            _polygon?.RegisterWatcher(this, false);
            _polygon = Polygon;
            _polygon.RegisterWatcher(this, true);
        }

        // The sum may wrap, which does no harm because it is only compared for equality.
        var current = unchecked(Polygon.GetHashCode() + HashPlace(new Vector3(0.1f, 0.2f, 0.3f)));
        if (current != _hash || !_nodes.IsCreated)
        {
            _hash = current;
            _nodes = new NativeArray<PolygonSmooth2D.Node>(Polygon.Nodes);
            _range = PolygonSmooth2D.GetBounds_In(Polygon.Nodes, Transform.LocalToWorld);
        }

        return new AffectedRange(
            _range, AffectedRange.RadiusOf(_range),
            paintLayer: IsStamped, paintHeight: PaintHeight || Deformation.Enabled,
            readsLayer: false, readsHeight: HeightMask.Enabled || PaintLayer is not null);
    }

    /// <summary>
    /// Without stamping, a batch is a 64th of the rows but at least one: 300 rows give batches of
    /// 4. When there is nothing to do, the incoming dependency is returned, so that later work
    /// still waits for earlier jobs.
    /// </summary>
    public override JobHandle Apply(JobHandle dependency, HTerrainSystem.HeightData heights, ref ApplicationContext context)
    {
        if (!_nodes.IsCreated || _nodes.Length == 0)
            return dependency;

        var cells = context.Range;
        var first = heights.WorldToCell(_range.Min.ToXVector2());
        var last = heights.WorldToCell(_range.Max.ToXVector2());
        // YMax is exclusive, hence the - 1. With polygon rows 10 to 20 and a range from 12 up to
        // 18, rows 12 to 17 remain, which makes 6.
        int yMin = Math.Max(first.PackedY, cells.YMin), yMax = Math.Min(last.PackedY, cells.YMax - 1), rows = yMax - yMin + 1;
        if (rows <= 0)
            return dependency;

        // An outline is finished in the cells around it, also in other rows, so one worker then takes all rows.
        return new Applier
        {
            HeightMap = heights,
            DirtyRange = cells,
            Nodes = _nodes,
            HeightMask = HeightMask,
            Axes = new GroundAxes(Transform.Position, Transform.Right, Transform.Forward),
            TypeId = PaintLayer is not null ? ClaimType(context, PaintLayer) : -1,
            Rotation = GetRotation(RotationMode == RotationModes.SelfOrientation),
            RotationMode = RotationMode,
            Deformation = Deformation,
            HeightIntensity = PaintHeight ? 1 : 0,
            xMin = Math.Max(first.PackedX, cells.XMin),
            xMax = Math.Min(last.PackedX, cells.XMax - 1),
            yMin = yMin,
        }.ScheduleBatch(rows, IsStamped ? rows : Math.Max(rows / 64, 1), dependency);
    }

    internal override void ClaimTypes(in ApplicationContext context)
    {
        if (PaintLayer is not null)
            ClaimType(context, PaintLayer);
    }

    /// <summary>
    /// Clearing _polygon makes the next Prepare register the edit again, even for the same polygon.
    /// </summary>
    protected override void OnDisable()
    {
        _nodes.Dispose();
        _polygon?.RegisterWatcher(this, false);
        _polygon = null;
        base.OnDisable();
    }
}
