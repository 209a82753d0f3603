namespace Kelmora.Engine.Collision;

/// <summary>
/// The shape of all simple colliders: with radius 0 a turned box, otherwise a sphere or a capsule whose middle line is
/// vertical and reaches <c>Half.Y</c> up and down.
/// </summary>
internal readonly record struct RoundedBox(Vector3 Centre, Quaternion Rotation, Vector3 Half, float Radius)
{
    public Bounds Bounds
    {
        get
        {
            var turned = new Bounds(default, Half).Transformed(Matrix.Rotated(Rotation));
            return new(Centre, turned.Extents + new Vector3(Radius));
        }
    }

    /// <summary>Finds where a ray enters the shape. Returns false when the ray misses it or starts inside.</summary>
    public bool Hit(Ray ray, out float distance)
    {
        // Measured from the ray's point nearest to the centre, because a start far away would cost precision.
        var shift = Vector3.Dot(Centre - ray.Origin, ray.Direction);
        var back = Quaternion.Conjugate(Rotation);
        var origin = Vector3.Transform(ray.At(shift) - Centre, back);
        var direction = Vector3.Transform(ray.Direction, back);
        var isHit = Radius > 0 ? HitRound(origin, direction, out distance) : HitFlat(origin, direction, out distance);
        distance += shift;
        return isHit && distance >= 0;
    }

    public bool Touches(Vector3 centre, float radius)
    {
        var local = Vector3.Transform(centre - Centre, Quaternion.Conjugate(Rotation));
        var reach = radius + Radius;
        return Vector3.DistanceSquared(local, Vector3.Clamp(local, -Half, Half)) <= reach * reach;
    }

    private bool HitFlat(Vector3 origin, Vector3 direction, out float distance)
    {
        var slope = BoundsTree.Invert(direction);
        Vector3 a = (-Half - origin) * slope, b = (Half - origin) * slope;
        Vector3 near = Vector3.Min(a, b), far = Vector3.Max(a, b);
        distance = MathF.Max(near.X, MathF.Max(near.Y, near.Z));
        return distance <= MathF.Min(far.X, MathF.Min(far.Y, far.Z));
    }

    private bool HitRound(Vector3 origin, Vector3 direction, out float distance)
    {
        // The ray is tested against an endless cylinder first. If it hits that beyond one of the capsule's ends, the
        // sphere at that end is tested instead.
        var slant = direction.X * direction.X + direction.Z * direction.Z;
        var end = direction.Y > 0 ? -Half.Y : Half.Y;
        if (slant > 1e-10f)
        {
            var way = (origin.X * direction.X + origin.Z * direction.Z) / slant;
            var depth = way * way - (origin.X * origin.X + origin.Z * origin.Z - Radius * Radius) / slant;
            distance = 0;
            if (depth < 0)
                return false;
            distance = -way - MathF.Sqrt(depth);
            var height = origin.Y + direction.Y * distance;
            if (MathF.Abs(height) <= Half.Y)
                return true;
            end = height > 0 ? Half.Y : -Half.Y;
        }
        var offset = origin - new Vector3(0, end, 0);
        var along = Vector3.Dot(offset, direction);
        var inside = Radius * Radius - (offset - direction * along).LengthSquared();
        distance = -along - MathF.Sqrt(MathF.Max(inside, 0));
        return inside >= 0;
    }
}
