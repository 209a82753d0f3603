using Kelmora.Engine.Graphics;
using Kelmora.Mathematics;
using static Kelmora.Mathematics.SplineBase;

namespace Kelmora.Tests.Mathematics;

public class SplineGeometryTests
{
    [Theory]
    [InlineData(new[] { 1 }, new[] { 2 }, new int[0])]
    [InlineData(new[] { 1 }, new int[0], new[] { 1 })]
    public void A_chain_is_one_strip_whichever_way_its_links_point(int[] next0, int[] next1, int[] next2)
    {
        var spline = new SceneObject().Add<SplineBase>();
        // Without tangents, Bezier links are straight and look where they go.
        spline.InterpolationMode = InterpolationModes.Bezier;
        spline.Nodes =
        [
            new Node(default, default, next0), new Node(new Vector3(10, 0, 0), default, next1), new Node(new Vector3(20, 0, 0), default, next2),
        ];
        spline.UpdateCacheValues();
        var ribbon = spline.SceneObject.Add<SplineGeometry>();
        ribbon.Spline = spline;
        ribbon.Generate();

        var mesh = ribbon.Get<MeshFilter>()!.Mesh!;
        var area = 0f;
        for (var i = 0; i < mesh.Indices.Length; i += 3)
        {
            Vector3 a = mesh.Positions[mesh.Indices[i]], b = mesh.Positions[mesh.Indices[i + 1]], c = mesh.Positions[mesh.Indices[i + 2]];
            area += Vector3.Cross(b - a, c - a).Y / 2;
        }

        Assert.Equal(20 * ribbon.Width, area, 0.01f);
        var along = new List<Vector2>();
        mesh.GetTexCoords(0, along);
        Assert.Equal((0f, 10f), (along[0].X, MathF.Round(along[^1].X, 3)));
    }
}
