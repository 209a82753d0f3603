using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Collision;

/// <summary>
/// A collider in the shape of a mesh, hit from both sides of its triangles. After a change of the mesh, set
/// <see cref="Mesh"/> again.
/// </summary>
public sealed class MeshCollider : Collider
{
    private MeshTriangles? _triangles;

    [Authored]
    public Mesh? Mesh { get; set { field = value; Refit(); } }

    internal override Bounds Place()
    {
        _triangles = Mesh is { IsDestroyed: false } mesh ? MeshTriangles.Of(mesh) : null;
        return _triangles is null
            ? new Bounds(new Vector3(float.NaN), default)
            : _triangles.Bounds.Transformed(Transform.LocalToWorld);
    }

    internal override bool Hit(Ray ray, float maxDistance, out float distance)
    {
        distance = 0;
        ref readonly var back = ref Transform.WorldToLocal;
        return _triangles is not null
            && _triangles.Hit(back.Point(ray.Origin), back.Direction(ray.Direction), maxDistance, out distance);
    }

    internal override bool Touches(Vector3 centre, float radius) =>
        _triangles is not null && _triangles.Touches(Transform.LocalToWorld, Transform.WorldToLocal, centre, radius);
}
