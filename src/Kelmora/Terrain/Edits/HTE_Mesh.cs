using Kelmora.Engine.Graphics;
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

/// <summary>
/// Lays the ground onto the mesh of its object, seen from above. The alpha of a vertex tells how much of the mesh counts
/// there, so a shape can run out into the land.
/// </summary>
public sealed partial class HTE_Mesh : HTE_ComponentBase, IHTEComponentLayer
{
    /// <summary>The ground to paint; null leaves it as it is.</summary>
    public HTerrainLayer? PaintLayer;
    public bool PaintHeight = true;

    /// <summary>How strongly the outline becomes a cliff.</summary>
    public ToggleRange Deformation = ToggleRange.Off;

    /// <summary>True to turn the picture of the ground the way the edit faces.</summary>
    public bool ForceRotation;
    public HeightMasking HeightMask = HeightMasking.Off;

    internal override int Reach => IsStamped ? 2 : 0;

    /// <summary>True when the outline has to be finished cell by cell.</summary>
    private bool IsStamped => PaintLayer is not null || Deformation.Enabled;

    public HTerrainLayer? GetLayer() => PaintLayer;

    public override void NotifyTransformChanged() => _hash = 0;

    public override AffectedRange Prepare(HTerrainSystem.HeightData heights)
    {
        if (Get<MeshFilter>()?.Mesh is not { } source || !source.IsAlive())
        {
            FreeCache();
            return AffectedRange.None;
        }

        RequireCache(source);
        return new AffectedRange(
            _range, AffectedRange.RadiusOf(_range),
            paintLayer: IsStamped, paintHeight: PaintHeight || Deformation.Enabled,
            readsLayer: false, readsHeight: HeightMask.Enabled || PaintLayer is not null);
    }

    public override JobHandle Apply(JobHandle dependency, HTerrainSystem.HeightData heights, ref ApplicationContext context)
    {
        if (!_vertices.IsCreated || _indices.Length == 0)
            return dependency;

        var cells = context.Range;
        var first = heights.WorldToCell(_range.Min.ToXVector2());
        var last = heights.WorldToCell(_range.Max.ToXVector2());
        var min = new PointH(Math.Max(first.PackedX, cells.XMin), Math.Max(first.PackedY, cells.YMin));
        var max = new PointH(Math.Min(last.PackedX, cells.XMax - 1), Math.Min(last.PackedY, cells.YMax - 1));
        var rows = max.PackedY - min.PackedY + 1;
        if (rows <= 0)
            return dependency;

        // An outline is finished in the cells around it, also in other rows, so one worker then takes all rows.
        return new Applier
        {
            HeightMap = heights,
            DirtyRange = cells,
            Vertices = _vertices,
            Indices = _indices,
            Adjacency = _adjacency,
            HeightMask = HeightMask,
            RangeMin = min,
            RangeMax = max,
            TypeId = PaintLayer is not null ? ClaimType(context, PaintLayer) : -1,
            Rotation = GetRotation(ForceRotation),
            Deformation = Deformation,
            HeightIntensity = PaintHeight ? 1 : 0,
            OrderSlack = _range.Width * OrderTilt,
        }.ScheduleBatch(rows, IsStamped ? rows : Math.Max(rows / 64, 2), dependency);
    }

    internal override void ClaimTypes(in ApplicationContext context)
    {
        if (PaintLayer is not null)
            ClaimType(context, PaintLayer);
    }

    protected override void OnDisable()
    {
        FreeCache();
        base.OnDisable();
    }
}
