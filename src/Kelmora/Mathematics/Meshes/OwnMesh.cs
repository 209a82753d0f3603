using Kelmora.Engine.Graphics;

namespace Kelmora.Mathematics;

/// <summary>Gives components that build a mesh a place to put it.</summary>
internal static class OwnMesh
{
    /// <summary>The mesh of the component's object, made under a name where there is none.</summary>
    public static Mesh RequireMesh(this Component component, string name = "")
    {
        MeshFilter filter = component.Get<MeshFilter>() ?? component.SceneObject.Add<MeshFilter>();
        if (!filter.Mesh.IsAlive())
            filter.Mesh = new Mesh(name);
        return filter.Mesh;
    }
}
