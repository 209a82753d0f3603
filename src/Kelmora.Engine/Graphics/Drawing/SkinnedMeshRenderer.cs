namespace Kelmora.Engine.Graphics;

/// <summary>Draws a mesh that a skeleton moves.</summary>
[StandIn]
public sealed class SkinnedMeshRenderer : Renderer
{
    public const int MostBones = 60;

    public Mesh? Mesh;

    /// <summary>Where the skeleton begins, for whoever puts other bones in its place.</summary>
    public Transform? RootBone;

    /// <summary>One for each bind pose of the mesh; where one is missing, the renderer's own place counts.</summary>
    public Transform?[] Bones = [];

    public override Bounds Bounds => Mesh is { } mesh ? mesh.Bounds.Transformed(Transform.LocalToWorld) : new(Transform.Position, default);

    internal override Mesh? DrawnMesh => Mesh;
}
