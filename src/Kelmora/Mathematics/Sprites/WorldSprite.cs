using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;

namespace Kelmora.Mathematics;

/// <summary>
/// Shows a sprite as a mesh in the world. Sprites with the same texture and base material share their material.
/// </summary>
public class WorldSprite : Component
{
    private static readonly List<MaterialInstance> MaterialInstances = [];

    public Sprite? Sprite;
    public Material? BaseMaterial;

    /// <summary>True to mirror the sprite.</summary>
    public bool FlipX;

    protected override void OnEnable() => ApplyMaterial();

    /// <summary>Rebuilds the mesh from the sprite's outline.</summary>
    public void UpdateMesh()
    {
        if (!Sprite.IsAlive())
            return;

        using (var generator = new GeoGenerator(Geometry.Instance, false, false, 2))
        {
            var first = generator.VertexCount;
            for (var i = 0; i < Sprite.Vertices.Length; i++)
            {
                var vertex = Sprite.Vertices[i];
                generator.AppendVertex(new MeshVertex(new Vector3(FlipX ? -vertex.X : vertex.X, vertex.Y, 0), Sprite.TexCoords[i]));
            }

            var batch = generator.RequireBatch();
            var triangles = Sprite.Triangles;
            for (var i = 0; i < triangles.Length; i++)
                batch.Add(first + triangles[FlipX ? triangles.Length - 1 - i : i]);

            generator.PushToMesh(this.RequireMesh());
        }

        ApplyMaterial();
    }

    /// <summary>A copy of the material with the texture. Calls with the same arguments return the same copy.</summary>
    public static Material RequireMaterial(Material baseMat, Texture texture)
    {
        for (var i = 0; i < MaterialInstances.Count;)
        {
            var instance = MaterialInstances[i];
            if (!instance.IsAlive)
                MaterialInstances.RemoveAt(i);
            else if (instance.BaseMaterial == baseMat && instance.Texture == texture)
                return instance.DerivedMaterial;
            else
                i++;
        }

        var derived = new Material(baseMat) { MainTexture = texture };
        MaterialInstances.Add(new MaterialInstance(baseMat, texture, derived));
        return derived;
    }

    private void ApplyMaterial()
    {
        if (Sprite.IsAlive() && BaseMaterial.IsAlive() && Get<MeshRenderer>() is { } renderer)
            renderer.Material = RequireMaterial(BaseMaterial, Sprite.Texture);
    }

    private readonly record struct MaterialInstance(Material BaseMaterial, Texture Texture, Material DerivedMaterial)
    {
        public bool IsAlive => BaseMaterial.IsAlive() && Texture.IsAlive() && DerivedMaterial.IsAlive();
    }
}
