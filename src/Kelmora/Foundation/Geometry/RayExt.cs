using Kelmora.Engine.Graphics;

namespace Kelmora.Foundation;

/// <summary>
/// Finds where rays meet planes, mostly the ground under a point of the screen. A plane is given by its normal and c:
/// dot(normal, point) = c for all its points.
/// </summary>
public static class RayExt
{
    /// <summary>
    /// The distance along the ray to the plane. It is negative when the plane lies behind the ray, and not
    /// finite when both are parallel.
    /// </summary>
    public static float ProjectDstTo(this Ray ray, Vector3 nrm, float c) =>
        (c - Vector3.Dot(nrm, ray.Origin)) / Vector3.Dot(nrm, ray.Direction);

    public static Vector3 ProjectTo(this Ray ray, Vector3 nrm, float c) => ray.AtDistance(ray.ProjectDstTo(nrm, c));

    /// <summary>The point where the ray meets the plane through <paramref name="pos"/>.</summary>
    public static Vector3 ProjectTo(this Ray ray, Vector3 nrm, Vector3 pos) => ray.ProjectTo(nrm, Vector3.Dot(nrm, pos));

    public static Vector3 AtDistance(this Ray ray, float dst) => ray.At(dst);

    /// <summary>
    /// The squared distance of a point from the ray's line, which also extends behind the ray's origin.
    /// </summary>
    public static float DistanceSqrTo(this Ray ray, Vector3 pos)
    {
        var along = Vector3.Dot(pos - ray.Origin, ray.Direction) / Vector3.Dot(ray.Direction, ray.Direction);
        return Vector3.DistanceSquared(pos, ray.At(along));
    }

    /// <summary>The squared distance between the ray's whole line and the segment between two points.</summary>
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

    /// <summary>
    /// The rectangle on the ground (x, z) that contains all four corners of the view, projected onto the plane.
    /// </summary>
    public static Rect ProjectViewportToWorld(this Camera cam, Vector3 nrm, float c)
    {
        var corner = cam.ProjectViewportToWorld(Vector2.Zero, nrm, c).XZ();
        return new Rect(corner.X, corner.Y, 0, 0)
            .ExpandToInclude(cam.ProjectViewportToWorld(Vector2.UnitY, nrm, c).XZ())
            .ExpandToInclude(cam.ProjectViewportToWorld(Vector2.UnitX, nrm, c).XZ())
            .ExpandToInclude(cam.ProjectViewportToWorld(Vector2.One, nrm, c).XZ());
    }
}
