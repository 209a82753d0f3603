using Kelmora.Engine.Graphics;
using Kelmora.Mathematics;

namespace Kelmora.Rendering;

/// <summary>Gathers all still meshes of a model into one, for tools.</summary>
public sealed class ModelProcessor : Component
{
    public SceneObject? Model;
    public SceneObject? Result;

    /// <returns>The gathered mesh in the model's own space, a part for each material; the slot stays as it is.</returns>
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
