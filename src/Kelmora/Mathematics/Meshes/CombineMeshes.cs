/*
 * Groups the sub-meshes below the object by material, merges each group, then joins the groups as
 * sub-meshes of one mesh that the object's own renderer shows. Gather fills two lists in step:
 * parts[i] holds what is drawn with materials[i], and i becomes the sub-mesh index in the result.
 * The work is done in OnCreate, so later changes to the sources don't reach the merged mesh.
 */
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;

namespace Kelmora.Mathematics;

/// <summary>When created, merges the meshes of the objects below into one, so that they are drawn together.</summary>
public class CombineMeshes : Component
{
    protected override void OnCreate()
    {
        List<Material?> materials = [];
        List<List<MeshPart>> parts = [];
        using (var filters = new StaticList<MeshFilter>())
        {
            SceneObject.GetBelow(filters.Items, includeOff: true);
            foreach (var filter in filters)
            {
                // Gather switches its source off, which here would hide the result.
                if (filter.SceneObject != SceneObject)
                    Gather(filter, materials, parts);
            }
        }

        var merged = new MeshPart[parts.Count];
        for (var i = 0; i < merged.Length; i++)
        {
            var mesh = new Mesh();
            mesh.Combine(parts[i].ToArray());
            merged[i] = new MeshPart(mesh, 0, Matrix.Identity);
        }

        var combined = new Mesh("Combined");
        // Unmerged, each group stays a sub-mesh with its own material; the vertices are already in
        // this object's space.
        combined.Combine(merged, merge: false, useMatrices: false);
        foreach (var part in merged)
            part.Mesh.Destroy();

        var renderer = Get<MeshRenderer>() ?? SceneObject.Add<MeshRenderer>();
        renderer.Mesh = combined;
        renderer.Materials = materials.ToArray();
    }

    private void Gather(MeshFilter filter, List<Material?> materials, List<List<MeshPart>> parts)
    {
        // A filter that is passed over stays active and keeps its own renderer.
        if (filter.Mesh is not { IsReadable: true } mesh || filter.Get<MeshRenderer>() is not { } renderer
            || mesh.SubMeshCount != renderer.Materials.Length)
            return;

        var matrix = Transform.WorldToLocal * filter.Transform.LocalToWorld;
        for (var j = 0; j < mesh.SubMeshCount; j++)
        {
            // Sources with materials A, B and B, C give three groups, the second with two parts.
            var at = materials.IndexOf(renderer.Materials[j]);
            if (at < 0)
            {
                at = materials.Count;
                materials.Add(renderer.Materials[j]);
                parts.Add([]);
            }

            parts[at].Add(new MeshPart(mesh, j, matrix));
        }

        // The filters were listed beforehand, so those below this object are still gathered.
        filter.SceneObject.Active = false;
    }
}
