using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

/// <summary>Lays a level band of ground along a spline: roads, ditches, banks. Its height is that of the edit's object.</summary>
public sealed partial class HTE_Spline : HTE_ComponentBase, SplineBase.IWatcher
{
    public SplineBase? Spline;

    /// <summary>The ground to paint; null leaves it as it is.</summary>
    public HTerrainLayer? PaintLayer;
    public bool PaintHeight = true;

    /// <summary>How strongly the edges become cliffs.</summary>
    public ToggleRange Deformation = ToggleRange.Off;
    public float DeformationSpread;
    public HeightMasking HeightMask = HeightMasking.Off;

    /// <summary>Half the width of the band, in metres.</summary>
    public float Radius = 2;

    /// <summary>True to turn the picture of the ground along the band.</summary>
    public bool ForceRotation;

    private NativeSpline _nativeSpline;

    /// <summary>The direction to the right of each piece between two steps.</summary>
    private NativeArray<Vector2> _nodeNormals;
    private Rect _range;
    private int _hash;

    /// <summary>The spline whose changes the edit is told of.</summary>
    private SplineBase? _spline;

    // Where the spline bends, a piece ends in a slant and may look for cells beside the declared area.
    internal override int Reach => 3;

    public override int GetHashCode() => Radius.GetHashCode();

    public override void NotifyTransformChanged()
    {
        if (Spline is { Space: SplineBase.Spaces.Local })
            _hash = 0;
    }

    public void NotifyPathingChanged(SplineBase path) => _hash = 0;

    public override AffectedRange Prepare(HTerrainSystem.HeightData heights)
    {
        if (!Spline.IsAlive())
            return AffectedRange.None;

        if (!ReferenceEquals(_spline, Spline))
        {
            _spline?.RegisterWatcher(this, false);
            _spline = Spline;
            _spline.RegisterWatcher(this, true);
            _hash = 0;
        }

        var current = Spline.GetHashCode();
        if (current != _hash || !_nativeSpline.IsCreated)
        {
            _hash = current;
            _nativeSpline.Initialise(Spline);
            ComputeNormals();
        }

        // Computed each time, because the width or the place may have changed.
        _range = ComputeRange();
        var isStamped = PaintLayer is not null || Deformation.Enabled;
        return new AffectedRange(
            _range, AffectedRange.RadiusOf(_range),
            paintLayer: isStamped, paintHeight: PaintHeight || Deformation.Enabled,
            readsLayer: false, readsHeight: HeightMask.Enabled || PaintLayer is not null);
    }

    public override JobHandle Apply(JobHandle dependency, HTerrainSystem.HeightData heights, ref ApplicationContext context)
    {
        if (!_nativeSpline.IsCreated || _nodeNormals.Length == 0)
            return dependency;

        // Pieces share the cells at their joints and edges. One after another, they always give the same land.
        return new Applier
        {
            HeightMap = heights,
            DirtyRange = context.Range,
            Spline = _nativeSpline,
            NodeNormals = _nodeNormals,
            Radius = Radius,
            HeightMask = HeightMask,
            Axes = new GroundAxes(Transform.Position, Transform.Right, Transform.Forward),
            TypeId = PaintLayer is not null ? ClaimType(context, PaintLayer) : -1,
            ForceRotation = ForceRotation,
            Deformation = Deformation,
            DeformationSpread = DeformationSpread,
            HeightIntensity = PaintHeight ? 1 : 0,
        }.ScheduleBatch(_nodeNormals.Length, _nodeNormals.Length, dependency);
    }

    internal override void ClaimTypes(in ApplicationContext context)
    {
        if (PaintLayer is not null)
            ClaimType(context, PaintLayer);
    }

    protected override void OnDisable()
    {
        _nativeSpline.Dispose();
        _nodeNormals.Dispose();
        _hash = 0;
        _spline?.RegisterWatcher(this, false);
        _spline = null;
        base.OnDisable();
    }

    private void ComputeNormals()
    {
        _nodeNormals = new NativeArray<Vector2>(Math.Max(_nativeSpline.Nodes.Length - 1, 0));
        for (var i = 0; i < _nodeNormals.Length; i++)
        {
            var way = _nativeSpline.Nodes[i + 1].Position.XZ() - _nativeSpline.Nodes[i].Position.XZ();
            _nodeNormals[i] = -way.Unit().Normal();
        }
    }

    private Rect ComputeRange()
    {
        if (_nativeSpline.Nodes.Length == 0)
            return default;

        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var node in _nativeSpline.Nodes)
        {
            var side = new Vector3(node.Direction.Z, 0, -node.Direction.X) * Radius;
            Vector2 left = Transform.PointToWorld(node.Position - side).XZ(), right = Transform.PointToWorld(node.Position + side).XZ();
            (min, max) = (Vector2.Min(min, Vector2.Min(left, right)), Vector2.Max(max, Vector2.Max(left, right)));
        }

        return Rect.FromMinMax(min, max);
    }
}
