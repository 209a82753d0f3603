using Kelmora.Mathematics;

namespace Kelmora.Terrain;

/// <summary>Tests rays against the ground, and visits only the triangles between cell centres that a ray crosses.</summary>
public partial class HTerrainSystem
{
    private const int MaxTriangles = 1000;

    /// <summary>
    /// How far beyond the greatest distance the ground still counts, in metres, so that it is found before a collider that lies on it.
    /// </summary>
    private const float DistanceSlack = 0.05f;

    /// <summary>How far a triangle reaches beyond its edges, so that a ray through the seam of two hits at least one of them.</summary>
    private const float Seam = 1e-3f;

    /// <summary>Finds where a ray first hits the ground.</summary>
    public bool Hittest(Ray ray, out TerrainHit hit, float maxDistance)
    {
        hit = default;
        if (!IsLoaded || !ClipToGrid(ray, out var enter, out var leave))
            return false;

        // Places on the ground are in cells here, heights in metres, and distances count from where the ray enters the grid.
        var scale = Scale.ToFloat();
        var start = ray.Origin + ray.Direction * enter;
        var origin = new Vector3(start.X / scale, start.Y, start.Z / scale);
        var direction = new Vector3(ray.Direction.X / scale, ray.Direction.Y, ray.Direction.Z / scale);
        var limit = maxDistance + DistanceSlack - enter;
        var end = MathF.Min(limit, leave - enter);
        if (end < 0)
            return false;

        var way = new Vector2(direction.X, direction.Z);
        var isUpright = way.LengthSquared() < 1e-12f;
        var walk = new HexDirections.TriRayIterator { Origin = new Vector2(origin.X, origin.Z), Direction = way };
        walk.Initialise();
        for (var i = 0; i < MaxTriangles; i++, walk.Next())
        {
            walk.GetCorners(out var c0, out var c1, out var c2);
            var isGround = HeightMap.Grid.IsInBounds(c0) && HeightMap.Grid.IsInBounds(c1) && HeightMap.Grid.IsInBounds(c2);
            Vector3 p0 = ToPoint(c0, isGround), p1 = ToPoint(c1, isGround), p2 = ToPoint(c2, isGround);
            if (isGround && Intersect(origin, direction, p0, p1, p2, out var distance, out var weights)
                && distance >= 0 && distance <= limit)
            {
                var position = p0 * weights.X + p1 * weights.Y + p2 * weights.Z;
                hit = new TerrainHit(
                    c0,
                    XReal.Create(enter + distance),
                    weights.ToXVector3(),
                    new Vector3(position.X * scale, position.Y, position.Z * scale).ToXVector3());
                return true;
            }

            if (isUpright)
                break;

            // The ray is over or under this triangle at most between these two distances.
            var centre = (p0 + p1 + p2) / 3 - origin;
            var middle = Vector2.Dot(new Vector2(centre.X, centre.Z), way) / way.LengthSquared();
            var reach = TriH / way.Length();
            if (middle - reach > end)
                break;

            var highest = origin.Y + MathF.Max(direction.Y * (middle - reach), direction.Y * (middle + reach));
            if (isGround && highest < MathF.Min(p0.Y, MathF.Min(p1.Y, p2.Y)))
                break;
        }

        return false;
    }

    private Vector3 ToPoint(PointH cell, bool isGround)
    {
        var centre = cell.ToFloat2();
        return new Vector3(centre.X, isGround ? HeightMap.HeightCells[HeightMap.ToIndex(cell)].FloatHeight : 0, centre.Y);
    }

    /// <summary>Finds the distances between which the ray is above or below the terrain.</summary>
    private bool ClipToGrid(Ray ray, out float enter, out float leave)
    {
        var scale = Scale.ToFloat();
        enter = 0;
        leave = float.PositiveInfinity;
        return Clip(ray.Origin.X, ray.Direction.X, (Width - 0.5f) * scale, ref enter, ref leave)
            && Clip(ray.Origin.Z, ray.Direction.Z, (Height - 1) * TriAspect * scale, ref enter, ref leave);

        static bool Clip(float origin, float direction, float size, ref float enter, ref float leave)
        {
            if (direction == 0)
                return origin >= 0 && origin <= size;

            float a = -origin / direction, b = (size - origin) / direction;
            enter = MathF.Max(enter, MathF.Min(a, b));
            leave = MathF.Min(leave, MathF.Max(a, b));
            return enter <= leave;
        }
    }

    private static bool Intersect(
        Vector3 origin, Vector3 direction, Vector3 p0, Vector3 p1, Vector3 p2, out float distance, out Vector3 weights)
    {
        Vector3 e1 = p1 - p0, e2 = p2 - p0;
        var normal = Vector3.Cross(e1, e2);
        distance = Vector3.Dot(p0 - origin, normal) / Vector3.Dot(direction, normal);

        var place = origin + direction * distance - p0;
        var area = e1.X * e2.Z - e1.Z * e2.X;
        var u = (e2.Z * place.X - e2.X * place.Z) / area;
        var v = (e1.X * place.Z - e1.Z * place.X) / area;
        weights = new Vector3(1 - u - v, u, v);
        return u >= -Seam && v >= -Seam && u + v <= 1 + Seam;
    }

    /// <summary>Where a ray hit the ground.</summary>
    /// <param name="Point">The first corner of the triangle.</param>
    /// <param name="Distance">The distance from the ray's origin, in metres.</param>
    /// <param name="BC">The weights of the triangle's corners.</param>
    /// <param name="Position">The place in the world.</param>
    public readonly record struct TerrainHit(PointH Point, XReal Distance, XVector3 BC, XVector3 Position);
}
