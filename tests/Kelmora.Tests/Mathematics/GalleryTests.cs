using Kelmora.Engine.Graphics;
using Kelmora.Mathematics;
using SkiaSharp;
using static Kelmora.Mathematics.SplineBase;

namespace Kelmora.Tests.Mathematics;

/// <summary>Draws splines, polygons and meshes into pictures for people to look at, and checks their measurable properties.</summary>
public class GalleryTests
{
    private static readonly SKColor Ink = new(0x11, 0x18, 0x1D), Blue = new(0x3B, 0xA7, 0xD9), Green = new(0x6F, 0x8A, 0x4A), Amber = new(0xDE, 0xA6, 0);

    private static Vector2 Ground(Vector3 position) => new(position.X, position.Z);

    [Fact]
    public void A_zone_fades_across_its_border()
    {
        var zone = new SceneObject().Add<PolygonGradient2D>();
        zone.Nodes =
        [
            new(new Vector2(-8, 8), new Vector2(-3, 3)), new(new Vector2(8, 9), new Vector2(3, 2)),
            new(new Vector2(6, 0), new Vector2(5, 0)), new(new Vector2(9, -8), new Vector2(3, -4)), new(new Vector2(-9, -6), new Vector2(-2, -5)),
        ];

        using var picture = new Picture("zone", 14);
        picture.Paint(place => Shade(1 - zone.GetNearest_Local(place).InterpolationY));
        foreach (var (from, to) in Neighbours(zone.Nodes))
        {
            picture.Line(from.Position, to.Position, Blue);
            picture.Line(from.EndPoint, to.EndPoint, Amber);
        }

        var (core, band, outside) = (picture[default].Red, picture[new Vector2(0, 10)].Red, picture[new Vector2(0, 13)].Red);
        Expect.Less(core, band);
        Expect.Less(band, outside);
        Assert.Equal(255, outside);

        static SKColor Shade(float depth) => new((byte)(255 - 180 * depth), (byte)(255 - 120 * depth), (byte)(255 - 160 * depth));
    }

    [Fact]
    public void A_build_area_has_round_corners_and_a_fillet()
    {
        var area = new SceneObject().Add<PolygonSmooth2D>();
        area.Nodes =
        [
            new(new Vector2(-8, 8), 2), new(new Vector2(8, 8), 3), new(new Vector2(9, 3), 1),
            new(new Vector2(3, -2), -2.5f), new(new Vector2(0, -9), 1), new(new Vector2(-9, -9)),
        ];
        area.RecomputeCache();

        float filled;
        using (var picture = new Picture("build-area", 13))
        {
            picture.Paint(place => area.GetContains_Local(place) ? Green : SKColors.White);
            filled = picture.MeasureArea();
            var crossings = new List<float>();
            for (var y = -12.5f; y < 13; y++)
            {
                crossings.Clear();
                area.GetIntersectionsY_Local(y, crossings);
                for (var i = 0; i < crossings.Count; i += 2)
                    picture.Line(new Vector2(crossings[i], y), new Vector2(crossings[i + 1], y), Ink, 1);
            }

            for (var angle = 0f; angle < 360; angle += 3)
            {
                var (sin, cos) = MathF.SinCos(angle * Scalar.ToRadians);
                picture.Dot(area.GetNearest_Local(new Vector2(sin, cos) * 13), Amber, 3);
            }
        }

        // The polygon through the points where the outline meets its discs. The discs themselves add little to its area.
        var touched = new List<Vector2>();
        foreach (var node in area.Nodes)
            touched.AddRange([node.BeginPoint, node.EndPoint]);
        Assert.InRange(filled, Area(touched) * 0.98f, Area(touched) * 1.05f);
    }

    [Theory]
    [InlineData(InterpolationModes.Linear)]
    [InlineData(InterpolationModes.Bezier)]
    [InlineData(InterpolationModes.Rounded)]
    [InlineData(InterpolationModes.Circular)]
    public void A_ribbon_covers_a_network_without_gaps(InterpolationModes mode)
    {
        var spline = new SceneObject().Add<SplineBase>();
        spline.InterpolationMode = mode;
        spline.Nodes =
        [
            CreateNode(-14, -8, 30, 1), CreateNode(-6, 0, 90, 2, 3), CreateNode(2, 6, 90, 4),
            CreateNode(2, -6, 90, 4), CreateNode(9, 0, 90, 5), CreateNode(14, 8, 0),
        ];
        spline.EntryPoints = [0];
        spline.UpdateCacheValues();
        var ribbon = spline.SceneObject.Add<SplineGeometry>();
        ribbon.Spline = spline;
        ribbon.Generate();

        using var picture = new Picture("ribbon-" + mode, 16);
        picture.Mesh(ribbon.Get<MeshFilter>()!.Mesh!, Ground, Green);
        for (uint seed = 0; seed < 16; seed += 3)
        {
            for (var walker = new Walker(spline, 0, seed); !walker.IsAtEnd; walker.MoveForward(0.25f))
                Assert.NotEqual(SKColors.White, picture[Ground(walker.GetPosition())]);
        }

        for (var walker = spline.BeginWalker(); !walker.IsAtEnd; walker.MoveForward(1))
            picture.Dot(Ground(walker.GetPosition()), Blue, 3);
        foreach (var node in spline.Nodes)
            picture.Line(Ground(node.Position), Ground(node.Position + node.Direction * 2), Amber, 3);

        static Node CreateNode(float x, float z, float heading, params int[] next) =>
            new(new Vector3(x, 0, z), Turn.About(Vector3.UnitY, heading).Rotate(Vector3.UnitZ), next);
    }

    [Fact]
    public void A_fence_follows_its_curve()
    {
        var rail = new Mesh();
        rail.SetPositions([new(0, 0, -0.15f), new(0, 0, 0.15f), new(2, 0, 0.15f), new(2, 0, -0.15f)]);
        rail.SetIndices(0, [0, 1, 2, 0, 2, 3]);
        var segment = new SceneObject("segment");
        segment.Add<MeshFilter>().Mesh = rail;
        segment.Add<MeshRenderer>();
        var fence = new SceneObject().Add<SplinePlacer>();
        fence.InterpolationMode = InterpolationModes.Rounded;
        fence.Nodes =
        [
            new Node(new Vector3(-12, 0, -10), Vector3.UnitZ, 1), new Node(new Vector3(0, 0, 5), Vector3.UnitX, 2),
            new Node(new Vector3(12, 0, -10), -Vector3.UnitZ),
        ];
        fence.Placement.Prefab = segment.Transform;
        fence.Placement.Overlap = 0.05f;
        fence.GenerateInstances();

        using var picture = new Picture("fence", 15);
        foreach (var copy in fence.Transform)
        {
            picture.Mesh(rail, position => Ground(copy.PointToWorld(position)), copy.SiblingIndex % 2 == 0 ? Blue : Amber);
            Assert.NotEqual(SKColors.White, picture[Ground(copy.PointToWorld(Vector3.UnitX))]);
        }

        Assert.InRange(fence.Transform.ChildCount, 19, 23);
    }

    [Fact]
    public void An_outline_is_filled_with_triangles()
    {
        var outline = new SceneObject().Add<PolyRenderer>();
        outline.Vertices = new Vector2[20];
        for (var i = 0; i < outline.Vertices.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / outline.Vertices.Length);
            outline.Vertices[i] = new Vector2(sin, cos) * (i % 2 == 0 ? 9 : 4 + i % 3);
        }

        outline.UpdateMesh();

        using var picture = new Picture("star", 10);
        picture.Mesh(outline.Get<MeshFilter>()!.Mesh!, position => new Vector2(position.X, position.Y), Green);
        Assert.Equal(Area(outline.Vertices), picture.MeasureArea(), Area(outline.Vertices) * 0.03f);
    }

    private static IEnumerable<(T From, T To)> Neighbours<T>(IReadOnlyList<T> ring)
    {
        for (var i = 0; i < ring.Count; i++)
            yield return (ring[i], ring[(i + 1) % ring.Count]);
    }

    private static float Area(IReadOnlyList<Vector2> outline)
    {
        var area = 0f;
        foreach (var (from, to) in Neighbours(outline))
            area += from.Y * to.X - from.X * to.Y;
        return area / 2;
    }
}
