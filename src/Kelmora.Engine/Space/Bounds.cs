namespace Kelmora.Engine;

/// <summary>A box whose sides are parallel to the axes.</summary>
public readonly record struct Bounds(Vector3 Center, Vector3 Extents)
{
    public Vector3 Min => Center - Extents;
    public Vector3 Max => Center + Extents;
    public Vector3 Size => Extents * 2;

    public static Bounds FromMinMax(Vector3 min, Vector3 max) => new((min + max) * 0.5f, (max - min) * 0.5f);

    public Bounds Including(Vector3 point) => FromMinMax(Vector3.Min(Min, point), Vector3.Max(Max, point));

    /// <summary>The box, parallel to the axes, around this one after a transform.</summary>
    public Bounds Transformed(in Matrix matrix)
    {
        var extents = Vector3.Abs(matrix.AxisX) * Extents.X + Vector3.Abs(matrix.AxisY) * Extents.Y + Vector3.Abs(matrix.AxisZ) * Extents.Z;
        return new(matrix.Point(Center), extents);
    }
}
