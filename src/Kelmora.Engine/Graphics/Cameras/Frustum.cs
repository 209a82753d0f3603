namespace Kelmora.Engine.Graphics;

/// <summary>Computes the six planes around the view of a camera, and checks boxes against them.</summary>
public static class Frustum
{
    public const int PlaneCount = 6;

    /// <summary>Left, right, bottom, top, near, far, with unit normals that point inward.</summary>
    public static void GetPlanes(in Matrix viewProjection, Span<Plane> planes)
    {
        var m = viewProjection.ForRowVectors;
        var x = new Vector4(m.M11, m.M21, m.M31, m.M41);
        var y = new Vector4(m.M12, m.M22, m.M32, m.M42);
        var z = new Vector4(m.M13, m.M23, m.M33, m.M43);
        var w = new Vector4(m.M14, m.M24, m.M34, m.M44);
        planes[0] = Normalized(w + x);
        planes[1] = Normalized(w - x);
        planes[2] = Normalized(w + y);
        planes[3] = Normalized(w - y);
        planes[4] = Normalized(w + z);
        planes[5] = Normalized(w - z);
    }

    /// <summary>False when the whole box lies outside one of the planes, or when its position is undefined.</summary>
    public static bool Sees(ReadOnlySpan<Plane> planes, in Bounds box)
    {
        foreach (ref readonly var plane in planes)
            if (!(Plane.DotCoordinate(plane, box.Center) + Vector3.Dot(Vector3.Abs(plane.Normal), box.Extents) >= 0))
                return false;
        return true;
    }

    private static Plane Normalized(Vector4 plane)
    {
        var length = new Vector3(plane.X, plane.Y, plane.Z).Length();
        return length > 0 ? new(plane / length) : new(plane);
    }
}
