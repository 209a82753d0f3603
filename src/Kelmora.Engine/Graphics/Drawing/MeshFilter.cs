namespace Kelmora.Engine.Graphics;

/// <summary>
/// Holds the mesh of an object. A <see cref="MeshRenderer"/> beside it draws the mesh; other code measures or combines
/// it.
/// </summary>
public sealed class MeshFilter : Component
{
    public Mesh? Mesh;
}
