namespace Kelmora.Engine.Graphics;

/// <summary>The shape of an object, for a <see cref="MeshRenderer"/> beside it and for whoever bakes or measures it.</summary>
public sealed class MeshFilter : Component
{
    public Mesh? Mesh;
}
