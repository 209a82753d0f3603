namespace Kelmora.Engine.Interface;

partial class RectTransform
{
    /// <summary>Lower left, upper left, upper right, lower right, in its own space.</summary>
    public void GetLocalCorners(Span<Vector3> corners)
    {
        var rect = Rect;
        corners[0] = new(rect.XMin, rect.YMin, 0);
        corners[1] = new(rect.XMin, rect.YMax, 0);
        corners[2] = new(rect.XMax, rect.YMax, 0);
        corners[3] = new(rect.XMax, rect.YMin, 0);
    }

    /// <summary>The same corners in the world.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        GetLocalCorners(corners);
        ref readonly var matrix = ref LocalToWorld;
        for (var i = 0; i < 4; i++)
            corners[i] = matrix.Point(corners[i]);
    }

    /// <summary>A point of this rectangle's space in the other's.</summary>
    public Vector3 PointTo(Transform other, Vector3 point) => other.WorldToLocal.Point(LocalToWorld.Point(point));

    /// <summary>The upright rectangle around this one in another's space.</summary>
    public Rect RectIn(Transform other)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        GetWorldCorners(corners);
        ref readonly var matrix = ref other.WorldToLocal;
        foreach (ref var corner in corners)
            corner = matrix.Point(corner);
        return Rect.Around(corners);
    }

    /// <summary>Where a ray of the world meets the rectangle's plane, in its own space.</summary>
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
