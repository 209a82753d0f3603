/*
 * Checks the vertex data of Mesh on the CPU, without a graphics context: channels, bounds, normals
 * and combining. The tests start from one small triangle with a spare vertex.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Tests.Graphics;

public class MeshTests
{
    private static Mesh Triangle()
    {
        var mesh = new Mesh("triangle");
        // The fourth position is used by no index, but it still counts for the bounds and the
        // number of vertices.
        mesh.SetPositions([new(0, 0, 0), new(0, 0, 1), new(1, 0, 0), new(9, 9, 9)]);
        mesh.SetTexCoords(1, [new Vector2(1, 2), new(3, 4), new(5, 6), new(7, 8)]);
        mesh.SetIndices(0, [0, 1, 2]);
        return mesh;
    }

    [Fact]
    public void A_channel_reads_back_in_another_width()
    {
        var list = new List<Vector3> { default };
        Triangle().GetTexCoords(1, list);
        // The missing third component is filled with 0, and the entry that was in the list before
        // is gone.
        Assert.Equal([new(1, 2, 0), new(3, 4, 0), new(5, 6, 0), new(7, 8, 0)], list);
        Triangle().GetTexCoords(0, list);
        Assert.Empty(list);
    }

    [Fact]
    public void Given_bounds_hold_until_recalculated()
    {
        var mesh = Triangle();
        Assert.Equal(new Vector3(9), mesh.Bounds.Max);
        mesh.Bounds = new(default, new(100));
        // All positions are now zero, so a maximum of 100 can only come from the bounds given by
        // hand.
        mesh.SetPositions([default, default, default, default]);
        Assert.Equal(new Vector3(100), mesh.Bounds.Max);
        mesh.RecalculateBounds();
        Assert.Equal(default, mesh.Bounds);
    }

    [Fact]
    public void Setting_another_number_of_positions_drops_the_other_channels()
    {
        var mesh = Triangle();
        mesh.SetPositions([default, default]);
        Assert.Equal(0, mesh.TexCoordWidth(1));
        // One normal for two vertices is refused.
        Assert.Throws<ArgumentException>(() => mesh.SetNormals([Vector3.UnitY]));
    }

    [Fact]
    public void Combining_leaves_out_unused_vertices_and_keeps_mirrored_faces_outward()
    {
        var source = Triangle();
        source.RecalculateNormals();
        Assert.Equal(Vector3.UnitY, source.Normals[0]);

        var mesh = new Mesh();
        // The first copy is raised to y 5; the second spans x from -2 to 0. A scale of -2 on one
        // axis mirrors the triangle, so its winding must be reversed, or its recalculated normal
        // would point down.
        mesh.Combine([new(source, 0, Matrix.Moved(new(0, 5, 0))), new(source, 0, Matrix.Scaled(new(-2, 1, 1)))]);
        // Three used vertices from each copy; the spare ones would make it 8.
        Assert.Equal(6, mesh.VertexCount);
        Assert.Equal(1, mesh.SubMeshCount);
        Assert.Equal(new(-2, 0, 0), mesh.Bounds.Min);
        Assert.Equal(new(1, 5, 1), mesh.Bounds.Max);
        mesh.RecalculateNormals();
        Assert.All(mesh.Normals.ToArray(), normal => Assert.Equal(Vector3.UnitY, normal));

        // The mesh is source and destination at once, so its old data must be read before it is
        // replaced.
        mesh.Combine([new(mesh, 0, Matrix.Identity), new(source, 0, Matrix.Identity)], merge: false);
        Assert.Equal((2, 6, 3), (mesh.SubMeshCount, mesh.IndexCount(0), mesh.IndexCount(1)));
    }
}
