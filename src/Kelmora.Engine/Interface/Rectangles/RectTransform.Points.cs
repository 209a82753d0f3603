namespace Kelmora.Engine.Interface;

partial class RectTransform
{
    /// <summary>
    /// Fills in the lower left, upper left, upper right and lower right corner, in the rectangle's own space.
    /// </summary>
    public void GetLocalCorners(Span<Vector3> corners)
    {
        var rect = Rect;
        corners[0] = new(rect.XMin, rect.YMin, 0);
        corners[1] = new(rect.XMin, rect.YMax, 0);
        corners[2] = new(rect.XMax, rect.YMax, 0);
        corners[3] = new(rect.XMax, rect.YMin, 0);
    }

    /// <summary>Fills in the same corners in world space.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        GetLocalCorners(corners);
        ref readonly var matrix = ref LocalToWorld;
        for (var i = 0; i < 4; i++)
            corners[i] = matrix.Point(corners[i]);
    }

    /// <summary>Converts a point from this rectangle's space to another transform's.</summary>
    public Vector3 PointTo(Transform other, Vector3 point) => other.WorldToLocal.Point(LocalToWorld.Point(point));

    /// <summary>The rectangle in another transform's space, parallel to its axes, around this one.</summary>
    public Rect RectIn(Transform other)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        GetWorldCorners(corners);
        ref readonly var matrix = ref other.WorldToLocal;
        foreach (ref var corner in corners)
            corner = matrix.Point(corner);
        return Rect.Around(corners);
    }

    /// <summary>
    /// Finds the point, in the rectangle's own space, where a ray in world space meets the rectangle's plane. Returns
    /// false when they are parallel.
    /// </summary>
    public bool TryGetLocalPoint(in Ray ray, out Vector2 local)
    {
        ref readonly var toLocal = ref WorldToLocal;
        var origin = toLocal.Point(ray.Origin);
        var direction = toLocal.Direction(ray.Direction);
        local = default;
        if (direction.Z == 0)
            return false;
        local = (origin - direction * (origin.Z / direction.Z)).AsVector2();
        return true;
    }
}
