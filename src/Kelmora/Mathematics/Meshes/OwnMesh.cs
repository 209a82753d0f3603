using Kelmora.Engine.Graphics;

namespace Kelmora.Mathematics;

/// <summary>Gives components that build a mesh a mesh to write into.</summary>
internal static class OwnMesh
{
    /// <summary>The mesh of the component's object; created with the given name if there is none.</summary>
    public static Mesh RequireMesh(this Component component, string name = "")
    {
        var filter = component.Get<MeshFilter>() ?? component.SceneObject.Add<MeshFilter>();
        if (!filter.Mesh.IsAlive())
            filter.Mesh = new Mesh(name);
        return filter.Mesh;
    }
}
