namespace Kelmora.Engine;

/// <summary>An upright box.</summary>
public readonly record struct Bounds(Vector3 Center, Vector3 Extents)
{
    public Vector3 Min => Center - Extents;
    public Vector3 Max => Center + Extents;
    public Vector3 Size => Extents * 2;

    public static Bounds FromMinMax(Vector3 min, Vector3 max) => new((min + max) * 0.5f, (max - min) * 0.5f);

    public Bounds Including(Vector3 point) => FromMinMax(Vector3.Min(Min, point), Vector3.Max(Max, point));
    public Bounds Including(Bounds other) => FromMinMax(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    public bool Contains(Vector3 point) =>
        point.X >= Min.X && point.Y >= Min.Y && point.Z >= Min.Z && point.X <= Max.X && point.Y <= Max.Y && point.Z <= Max.Z;

    public bool Overlaps(Bounds other) =>
        Min.X <= other.Max.X && Max.X >= other.Min.X && Min.Y <= other.Max.Y && Max.Y >= other.Min.Y
        && Min.Z <= other.Max.Z && Max.Z >= other.Min.Z;

    /// <summary>The upright box around this one after a transform.</summary>
    public Bounds Transformed(in Matrix matrix)
    {
        var extents = Vector3.Abs(matrix.AxisX) * Extents.X + Vector3.Abs(matrix.AxisY) * Extents.Y + Vector3.Abs(matrix.AxisZ) * Extents.Z;
        return new(matrix.Point(Center), extents);
    }

    /// <summary>Distance along the ray to the box, 0 from inside.</summary>
    public bool Hit(Ray ray, out float distance)
    {
        float near = 0, far = float.PositiveInfinity;
        distance = 0;
        for (var axis = 0; axis < 3; axis++)
        {
            var origin = ray.Origin[axis];
            var direction = ray.Direction[axis];
            if (direction == 0)
            {
                if (origin < Min[axis] || origin > Max[axis])
                    return false;
                continue;
            }
            var a = (Min[axis] - origin) / direction;
            var b = (Max[axis] - origin) / direction;
            near = MathF.Max(near, MathF.Min(a, b));
            far = MathF.Min(far, MathF.Max(a, b));
            if (near > far)
                return false;
        }
        distance = near;
        return true;
    }
}
