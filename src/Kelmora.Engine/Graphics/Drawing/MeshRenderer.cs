using Kelmora.Engine.Collision;

namespace Kelmora.Engine.Graphics;

/// <summary>Draws the mesh of the <see cref="MeshFilter"/> beside it.</summary>
public sealed class MeshRenderer : Renderer
{
    private MeshFilter? _filter;

    /// <summary>The filter's mesh. Setting it makes a filter where there is none.</summary>
    public Mesh? Mesh
    {
        get => Filter?.Mesh;
        set => (Filter ?? SceneObject.Add<MeshFilter>()).Mesh = value;
    }

    public override Bounds Bounds =>
        Mesh is { } mesh ? mesh.Bounds.Transformed(Transform.LocalToWorld) : new Bounds(Transform.Position, default);

    internal override Mesh? DrawnMesh => Mesh;

    /// <summary>Where a ray enters the box around the mesh, which turns with it; or exactly, where it meets the mesh itself.</summary>
    public bool Hit(Ray ray, bool exactly, out float distance)
    {
        distance = 0;
        if (Mesh is not { IsDestroyed: false } mesh)
            return false;
        ref readonly var place = ref Transform.LocalToWorld;
        var scale = new Vector3(place.AxisX.Length(), place.AxisY.Length(), place.AxisZ.Length());
        if (!new RoundedBox(place.Point(mesh.Bounds.Center), Transform.Rotation, mesh.Bounds.Extents * scale, 0).Hit(ray, out distance))
            return false;
        ref readonly var back = ref Transform.WorldToLocal;
        return !exactly || MeshTriangles.Of(mesh).Hit(back.Point(ray.Origin), back.Direction(ray.Direction), float.MaxValue, out distance);
    }

    private MeshFilter? Filter => _filter.IsAlive() ? _filter : _filter = Get<MeshFilter>();
}
