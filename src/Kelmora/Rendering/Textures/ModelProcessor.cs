using Kelmora.Engine.Graphics;
using Kelmora.Mathematics;

namespace Kelmora.Rendering;

/// <summary>Combines all meshes of a model that have no skeleton into one. Used by tools.</summary>
public sealed class ModelProcessor : Component
{
    public SceneObject? Model;
    public SceneObject? Result;

    /// <returns>
    /// The combined mesh in the space of the model, with a part for each material. <see cref="Result"/> is not changed.
    /// </returns>
    public Mesh? ProcessModel()
    {
        if (!Model.IsAlive())
            return null;

        using var geometry = new GeoGenerator(new Geometry(), normals: true, colors: false, uvs: true);
        var holders = new List<MeshFilter>();
        Model.GetBelow(holders);
        foreach (var holder in holders)
        {
            if (holder.Mesh.IsAlive())
                geometry.AppendMesh(holder.Mesh, Model.Transform.WorldToLocal * holder.Transform.LocalToWorld, holder.Get<MeshRenderer>()?.Materials.ToArray());
        }

        return geometry.PushToMesh(new Mesh(Model.Name));
    }
}
