/*
 * Answers ray and sphere queries against a mesh's triangles. Of reuses the instance made for the
 * same mesh version or builds a new one, whose constructor copies the corners and puts one box per
 * triangle into a tree. Hit and Touches let the tree pick candidates by box, then test each
 * triangle itself.
 */
using System.Runtime.CompilerServices;
using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Collision;

/// <summary>A search tree of a mesh's triangles, made once and shared by all colliders with that mesh.</summary>
internal sealed class MeshTriangles
{
    // Makes each triangle a little larger, so that a ray through a shared edge or corner can't pass between two
    // triangles.
    private const float Seam = 1e-4f;

    /// <summary>
    /// The keys are weak and the value holds only copied corners, so an entry doesn't keep its mesh
    /// alive.
    /// </summary>
    private static readonly ConditionalWeakTable<Mesh, MeshTriangles> Known = [];

    private readonly int _version;
    /// <summary>
    /// Three corners in a row per triangle. A tree item is the index of the first, so item 6 means
    /// corners 6 to 8.
    /// </summary>
    private readonly Vector3[] _corners;
    private readonly BoundsTree _tree = new();

    private MeshTriangles(Mesh mesh)
    {
        _version = mesh.Version;
        var indices = new List<int>();
        var corners = new List<Vector3>();
        for (var part = 0; part < mesh.SubMeshCount; part++)
        {
            if (mesh.GetSubMesh(part).Kind != PrimitiveKind.Triangles)
                continue;
            mesh.GetIndices(part, indices);
            foreach (var index in indices)
                corners.Add(mesh.Positions[index]);
        }
        _corners = [.. corners];
        // Not-a-number marks that no usable triangle has come yet, so the first one sets the
        // bounds instead of stretching them from a starting point.
        Vector3 least = new(float.NaN), most = least;
        for (var i = 0; i + 2 < _corners.Length; i += 3)
        {
            Vector3 a = _corners[i], b = _corners[i + 1], c = _corners[i + 2];
            Vector3 min = Vector3.Min(a, Vector3.Min(b, c)), max = Vector3.Max(a, Vector3.Max(b, c));
            var sum = min + max;
            if (!float.IsFinite(sum.X + sum.Y + sum.Z))
                continue;
            // Grows with the triangle: a box diagonal of 10 gives 0.001.
            var margin = new Vector3((max - min).Length() * Seam);
            _tree.Add(min - margin, max + margin, i);
            (least, most) = float.IsNaN(least.X) ? (min, max) : (Vector3.Min(least, min), Vector3.Max(most, max));
        }
        Bounds = Bounds.FromMinMax(least, most);
    }

    public Bounds Bounds { get; }

    public static MeshTriangles Of(Mesh mesh)
    {
        if (Known.TryGetValue(mesh, out var known) && known._version == mesh.Version)
            return known;
        var made = new MeshTriangles(mesh);
        Known.AddOrUpdate(mesh, made);
        return made;
    }

    /// <summary>Finds the nearest triangle that a ray hits.</summary>
    /// <param name="direction">May have any length, which is then the unit of the distances.</param>
    public bool Hit(Vector3 origin, Vector3 direction, float maxDistance, out float distance)
    {
        // Shrinks with each hit, so that the walk can pass over boxes beyond the nearest triangle
        // so far.
        distance = maxDistance;
        var isHit = false;
        var walk = _tree.Along(origin, direction);
        while (walk.Next(distance))
            if (HitTriangle(walk.Item, origin, direction, out var at) && at <= distance)
            {
                distance = at;
                isHit = true;
            }
        return isHit;
    }

    public bool Touches(in Matrix toWorld, in Matrix toLocal, Vector3 centre, float radius)
    {
        // Under uneven scale the sphere isn't round in mesh space, so its box there only picks
        // candidates; the distance is measured in world space.
        var around = new Bounds(centre, new Vector3(radius)).Transformed(toLocal);
        var walk = _tree.Within(around.Min, around.Max);
        while (walk.Next())
        {
            Vector3 a = toWorld.Point(_corners[walk.Item]), b = toWorld.Point(_corners[walk.Item + 1]), c = toWorld.Point(_corners[walk.Item + 2]);
            if (Vector3.DistanceSquared(GetNearest(centre, a, b, c), centre) <= radius * radius)
                return true;
        }
        return false;
    }

    /// <summary>
    /// The hit point is corner + u * e1 + v * e2. With corner 0, e1 (1, 0, 0) and e2 (0, 1, 0), a
    /// ray from (0.25, 0.25, -2) along +Z gives volume -1, u and v 0.25 and distance 2. Dividing by
    /// the signed volume lets both sides count.
    /// </summary>
    private bool HitTriangle(int first, Vector3 origin, Vector3 direction, out float distance)
    {
        var corner = _corners[first];
        Vector3 e1 = _corners[first + 1] - corner, e2 = _corners[first + 2] - corner;
        var across = Vector3.Cross(direction, e2);
        var volume = Vector3.Dot(e1, across);
        var offset = origin - corner;
        var turned = Vector3.Cross(offset, e1);
        var u = Vector3.Dot(offset, across) / volume;
        var v = Vector3.Dot(direction, turned) / volume;
        distance = Vector3.Dot(e2, turned) / volume;
        // For a triangle seen edge on, the values are not-a-number, and all of these comparisons are false.
        return u >= -Seam && v >= -Seam && u + v <= 1 + Seam && distance >= 0;
    }

    /// <summary>
    /// Projects the point onto the triangle's plane and returns that foot if it lies inside all
    /// three edges. Otherwise, or when the triangle has no area, the nearest point on an edge is
    /// taken.
    /// </summary>
    private static Vector3 GetNearest(Vector3 point, Vector3 a, Vector3 b, Vector3 c)
    {
        var normal = Vector3.Cross(b - a, c - a);
        var size = normal.LengthSquared();
        var foot = point - normal * (size > 0 ? Vector3.Dot(point - a, normal) / size : 0);
        if (size > 0 && IsLeft(a, b) && IsLeft(b, c) && IsLeft(c, a))
            return foot;
        Vector3 ab = OnLine(a, b), bc = OnLine(b, c), ca = OnLine(c, a);
        var nearest = Vector3.DistanceSquared(ab, point) < Vector3.DistanceSquared(bc, point) ? ab : bc;
        return Vector3.DistanceSquared(ca, point) < Vector3.DistanceSquared(nearest, point) ? ca : nearest;

        bool IsLeft(Vector3 from, Vector3 to) => Vector3.Dot(Vector3.Cross(to - from, foot - from), normal) >= 0;

        Vector3 OnLine(Vector3 from, Vector3 to)
        {
            var way = to - from;
            var length = way.LengthSquared();
            return length > 0 ? from + way * Scalar.Clamp01(Vector3.Dot(point - from, way) / length) : from;
        }
    }
}
