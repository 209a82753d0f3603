namespace Kelmora.Engine.Graphics;

/// <summary>Draws the mesh of the <see cref="MeshFilter"/> on the same object.</summary>
public sealed class MeshRenderer : Renderer
{
    private MeshFilter? _filter;

    /// <summary>The mesh of the <see cref="MeshFilter"/>. Setting it adds a filter if there is none.</summary>
    public Mesh? Mesh
    {
        get => Filter?.Mesh;
        set => (Filter ?? SceneObject.Add<MeshFilter>()).Mesh = value;
    }

    public override Bounds Bounds =>
        Mesh is { } mesh ? mesh.Bounds.Transformed(Transform.LocalToWorld) : new Bounds(Transform.Position, default);

    internal override Mesh? DrawnMesh => Mesh;

    private MeshFilter? Filter => _filter.IsAlive() ? _filter : _filter = Get<MeshFilter>();
}
