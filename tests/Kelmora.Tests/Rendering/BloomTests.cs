using Kelmora.Engine.Graphics;
using Kelmora.Rendering;

namespace Kelmora.Tests.Rendering;

public sealed class BloomTests
{
    [Theory]
    [InlineData(400, 240, true)]
    [InlineData(40, 11, false)]
    public void A_bright_thing_glows_beyond_its_edge_and_a_dull_one_does_not(int width, int height, bool glows)
    {
        using var context = new OffscreenContext(width, height);
        context.Camera.HasEffects = true;
        using var bloom = RenderPasses.Add(new FastBloomFeature(new()));
        Draw.Mesh(Shapes.Square(), 0, Shapes.Plain(new(0.8f, 0.8f, 0.8f)), Matrix.Moved(new(0, 0, 20)));
        Assert.Equal(0, CountLit(context.Render(), below: 100));
        Draw.Mesh(Shapes.Square(), 0, Shapes.Plain(new(1, 1, 1)), Matrix.Moved(new(0, 0, 20)));
        Assert.Equal(glows, CountLit(context.Render(), below: 200) > 100);
        Assert.Empty(context.Errors);
    }

    /// <summary>A mistake in the vertices would leave holes in the glow, or light some places twice.</summary>
    [Fact]
    public void The_coarse_mesh_covers_the_picture_once()
    {
        var bloom = new FastBloomFeature(new());
        var mesh = bloom.RequireTesselatedMesh(5, 3);
        Assert.Same(mesh, bloom.RequireTesselatedMesh(5, 3));
        Assert.Equal(3 * 11 + 6, mesh.VertexCount);
        var corners = mesh.Positions;
        var area = 0f;
        for (var i = 0; i < mesh.Indices.Length; i += 3)
        {
            var (a, b, c) = (corners[(int)mesh.Indices[i]], corners[(int)mesh.Indices[i + 1]], corners[(int)mesh.Indices[i + 2]]);
            Assert.Equal(1 / 60f, MathF.Abs(Vector3.Cross(b - a, c - a).Z) / 2, 1e-5f);
            area += Vector3.Cross(b - a, c - a).Z / 2;
        }
        Assert.Equal(1, MathF.Abs(area), 1e-4f);
    }

    [Fact]
    public void Resizing_the_window_through_many_sizes_leaves_few_meshes_behind()
    {
        var bloom = new FastBloomFeature(new());
        var meshes = Enumerable.Range(1, 100).Select(width => bloom.RequireTesselatedMesh(width, 1)).ToList();
        Assert.InRange(meshes.Count(mesh => mesh.IsAlive()), 1, 20);
    }

    private static int CountLit(DrawnPicture picture, int below) => picture.Count(pixel => pixel.R > 4 && pixel.R < below);
}
