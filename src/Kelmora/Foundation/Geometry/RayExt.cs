using Kelmora.Engine.Graphics;

namespace Kelmora.Foundation;

/// <summary>
/// Rays against planes, mostly from the screen down to the ground. A plane is a normal and its distance c
/// along it: all points with dot(normal, point) = c.
/// </summary>
public static class RayExt
{
    /// <summary>Not finite when the ray runs along the plane; negative when the plane lies behind.</summary>
    public static float ProjectDstTo(this Ray ray, Vector3 nrm, float c) =>
        (c - Vector3.Dot(nrm, ray.Origin)) / Vector3.Dot(nrm, ray.Direction);

    public static Vector3 ProjectTo(this Ray ray, Vector3 nrm, float c) => ray.AtDistance(ray.ProjectDstTo(nrm, c));

    /// <summary>Onto the plane through a point.</summary>
    public static Vector3 ProjectTo(this Ray ray, Vector3 nrm, Vector3 pos) => ray.ProjectTo(nrm, Vector3.Dot(nrm, pos));

    public static Vector3 AtDistance(this Ray ray, float dst) => ray.At(dst);

    /// <summary>To the whole line, also behind the ray's origin.</summary>
    public static float DistanceSqrTo(this Ray ray, Vector3 pos)
    {
        var along = Vector3.Dot(pos - ray.Origin, ray.Direction) / Vector3.Dot(ray.Direction, ray.Direction);
        return Vector3.DistanceSquared(pos, ray.At(along));
    }

    /// <summary>From the whole line to the nearest point between two others.</summary>
    public static float DistanceSqrTo(this Ray ray, Vector3 from, Vector3 to)
    {
        var forward = Vector3.Normalize(ray.Direction);
        Vector3 start = Across(from - ray.Origin), way = Across(to - from);
        var length = way.LengthSquared();
        var share = length > 0 ? Scalar.Clamp01(-Vector3.Dot(start, way) / length) : 0;
        return (start + way * share).LengthSquared();

        Vector3 Across(Vector3 line) => line - forward * Vector3.Dot(line, forward);
    }

    public static Vector3 ProjectViewportToWorld(this Camera cam, Vector2 vpos, Vector3 nrm, float c) =>
        cam.ViewportRay(vpos).ProjectTo(nrm, c);

    /// <summary>The part of the ground (x, z) that the view's corners span on the plane.</summary>
    public static Rect ProjectViewportToWorld(this Camera cam, Vector3 nrm, float c)
    {
        var corner = cam.ProjectViewportToWorld(Vector2.Zero, nrm, c).XZ();
        return new Rect(corner.X, corner.Y, 0, 0)
            .ExpandToInclude(cam.ProjectViewportToWorld(Vector2.UnitY, nrm, c).XZ())
            .ExpandToInclude(cam.ProjectViewportToWorld(Vector2.UnitX, nrm, c).XZ())
            .ExpandToInclude(cam.ProjectViewportToWorld(Vector2.One, nrm, c).XZ());
    }
}
