using Kelmora.Engine.Graphics;
using Kelmora.Mathematics;

namespace Kelmora.Tests.Mathematics;

public class GeometryTests
{
    private static readonly Shader Surface = new Shader("test", "");

    private static void AppendGrid(GeoGenerator generator, int columns, int rows)
    {
        using var grid = new SubdivQuadGenerator(generator, new Int2(columns, rows));
        for (var y = 0; y < rows; y++)
            for (var x = 0; x < columns; x++)
                grid.AppendVertex(new MeshVertex(new Vector3(x, y, 0), new Vector2(x, y)));
    }

    [Fact]
    public void A_grid_closes_into_quads_whose_diagonals_alternate()
    {
        var mesh = new Mesh();
        using (var generator = new GeoGenerator(Geometry.Instance, false, false, true))
        {
            AppendGrid(generator, 3, 3);
            generator.PushToMesh(mesh);
        }

        Assert.Equal(
            [3, 4, 0, 4, 1, 0, 4, 5, 1, 5, 2, 1, 6, 7, 4, 6, 4, 3, 7, 8, 5, 7, 5, 4],
            mesh.Indices.ToArray());
        Assert.Equal(9, mesh.VertexCount);
        Assert.Empty(Geometry.Instance.Vertices);
    }

    [Fact]
    public void A_smaller_build_keeps_nothing_of_the_larger_one()
    {
        var mesh = new Mesh();
        Material red = new(Surface), blue = new(Surface);
        Build(8, red, blue);
        Assert.Equal(2, mesh.SubMeshCount);

        Build(2, blue);

        Assert.Equal((4, 1, 6), (mesh.VertexCount, mesh.SubMeshCount, mesh.Indices.Length));
        Assert.Equal(new Vector3(1, 1, 0), mesh.Bounds.Size);

        void Build(int columns, params Material[] materials)
        {
            using var generator = new GeoGenerator(Geometry.Instance, true, true, 2);
            foreach (var material in materials)
            {
                generator.RequireBatch(material);
                AppendGrid(generator, columns, 2);
            }

            generator.PushToMesh(mesh);
        }
    }

    [Fact]
    public void Meshes_of_one_material_share_a_batch_and_missing_channels_are_filled()
    {
        var part = new Mesh();
        part.SetPositions([default, Vector3.UnitX, Vector3.UnitY]);
        part.SetIndices(0, [0, 1, 2]);
        part.SetIndices(1, [2, 1, 0]);
        Material red = new(Surface), blue = new(Surface);

        using var generator = new GeoGenerator(new Geometry(), true, true, 2);
        generator.AppendMesh(part, Matrix.Identity, [red, blue]);
        generator.AppendMesh(part, Matrix.Moved(new Vector3(5, 0, 0)), [blue, blue]);
        var mesh = generator.PushToMesh(new Mesh());

        Assert.Equal(2, mesh.SubMeshCount);
        Assert.Equal([0, 1, 2, 2, 1, 0, 3, 4, 5, 5, 4, 3], mesh.Indices.ToArray());
        Assert.Equal(new Vector3(6, 0, 0), mesh.Positions[4]);
        Assert.Equal(Vector3.UnitY, mesh.Normals[5]);
        Assert.Equal(Color32.White, mesh.Colors[0]);
    }

    [Fact]
    public void More_than_sixty_five_thousand_vertices_keep_their_indices()
    {
        var mesh = new Mesh();
        using (var generator = new GeoGenerator(Geometry.Instance, false, false, 0))
        {
            AppendGrid(generator, 300, 300);
            generator.PushToMesh(mesh);
        }

        Assert.Equal(299 * 299 * 6, mesh.Indices.Length);
        Assert.Equal(300 * 300 - 1, mesh.Indices.ToArray().Max());
    }

    [Fact]
    public void Building_again_allocates_no_memory()
    {
        var mesh = new Mesh();
        Build();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 10; i++)
            Build();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void Build()
        {
            using var generator = new GeoGenerator(Geometry.Instance, true, true, 2);
            AppendGrid(generator, 20, 20);
            generator.PushToMesh(mesh);
        }
    }

    [Fact]
    public void Children_of_one_material_become_one_sub_mesh()
    {
        Material red = new(Surface), blue = new(Surface);
        var quad = new Mesh();
        quad.SetPositions([default, Vector3.UnitZ, Vector3.UnitX]);
        quad.SetIndices(0, [0, 1, 2]);

        var root = new SceneObject("rocks");
        root.Add<CombineMeshes>();
        var a = AddChild(1, red);
        var b = AddChild(2, blue);
        var c = AddChild(3, red);
        var apart = AddChild(4, red, blue);
        Scenes.Active.Add(root);

        var renderer = root.Get<MeshRenderer>()!;
        Assert.Equal([red, blue], renderer.Materials.ToArray());
        Assert.Equal(2, renderer.Mesh!.SubMeshCount);
        Assert.Equal(6, renderer.Mesh.IndexCount(0));
        Assert.Equal(new Vector3(4, 0, 1), renderer.Mesh.Bounds.Max);
        Assert.Equal((false, false, false, true), (a.Active, b.Active, c.Active, apart.Active));
        root.DestroyNow();

        SceneObject AddChild(float x, params Material[] materials)
        {
            var child = new SceneObject("rock", root);
            child.Transform.LocalPosition = new Vector3(x, 0, 0);
            child.Add<MeshFilter>().Mesh = quad;
            child.Add<MeshRenderer>().Materials = materials;
            return child;
        }
    }
}
