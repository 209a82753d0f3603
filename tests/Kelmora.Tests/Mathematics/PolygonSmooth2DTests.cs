using Kelmora.Mathematics;

namespace Kelmora.Tests.Mathematics;

public class PolygonSmooth2DTests
{
    private static PolygonSmooth2D Create(params PolygonSmooth2D.Node[] nodes)
    {
        var polygon = new SceneObject().Add<PolygonSmooth2D>();
        if (nodes.Length > 0)
            polygon.Nodes = nodes;
        polygon.RecomputeCache();
        return polygon;
    }

    private static PolygonSmooth2D CreateRoundedSquare() => Create(
        new(new Vector2(-1, 1), 0.5f), new(new Vector2(1, 1), 0.5f), new(new Vector2(1, -1), 0.5f), new(new Vector2(-1, -1), 0.5f));

    // A shape with rounded outer corners, and a fillet in the reflex corner.
    private static PolygonSmooth2D CreateRoundedCorner() => Create(
        new(new Vector2(-3, 3), 0.5f), new(new Vector2(3, 3), 1), new(new Vector2(3, 1), 0.25f),
        new(new Vector2(1, -1), -0.75f), new(new Vector2(-1, -3), 0.5f), new(new Vector2(-3, -3)));

    [Fact]
    public void A_square_with_round_corners_reaches_its_circles()
    {
        var polygon = CreateRoundedSquare();

        Assert.True(polygon.GetContains_Local(new Vector2(1.3f, 1.3f)));
        Assert.False(polygon.GetContains_Local(new Vector2(1.45f, 1.45f)));
        Assert.Equal(new Rect(-1.5f, -1.5f, 3, 3), polygon.GetBounds_Local());
        Assert.Equal(new Rect(-1, -1, 2, 2), polygon.GetBoundsInner_Local());
        Expect.Less(Vector2.Distance(new Vector2(1, 1.5f), polygon.Nodes[1].BeginPoint), 1e-5f);
        Expect.Less(Vector2.Distance(new Vector2(1.5f, 1), polygon.Nodes[1].EndPoint), 1e-5f);
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(0, 2, 1)]
    [InlineData(3, 3, 8)]
    public void Distance_is_never_negative(float x, float y, float expected)
    {
        Assert.Equal(expected, Create().GetSignedDistanceSquaredTo_Local(new Vector2(x, y)));
        Assert.Equal(expected, Create().GetSignedDistanceSquaredTo(new Vector3(x, 0, y)));
    }

    [Fact]
    public void The_hash_changes_with_every_edit()
    {
        var polygon = CreateRoundedSquare();
        var hashes = new HashSet<int> { polygon.GetHashCode() };
        polygon.Nodes[2].Radius = 0.25f;
        Assert.True(hashes.Add(polygon.GetHashCode()));
        (polygon.Nodes[1], polygon.Nodes[2]) = (polygon.Nodes[2], polygon.Nodes[1]);
        Assert.True(hashes.Add(polygon.GetHashCode()));
        foreach (ref var node in polygon.Nodes.AsSpan())
            node.Position = -node.Position;
        Assert.True(hashes.Add(polygon.GetHashCode()));
    }

    [Fact]
    public void A_fillets_disc_is_outside()
    {
        var polygon = CreateRoundedCorner();
        Assert.False(polygon.GetContains_Local(new Vector2(1, -1)));
        Assert.False(polygon.GetContains_Local(new Vector2(0.5f, -0.5f)));
        Assert.True(polygon.GetContains_Local(new Vector2(0.4f, -0.4f)));
    }

    [Fact]
    public void Rows_and_points_agree_outside_the_discs()
    {
        var polygon = CreateRoundedCorner();
        var crossings = new List<float>();
        for (var y = -3.95f; y < 4; y += 0.1f)
        {
            crossings.Clear();
            polygon.GetIntersectionsY_Local(y, crossings);
            Assert.Equal(0, crossings.Count % 2);
            for (var x = -3.95f; x < 4; x += 0.1f)
            {
                var point = new Vector2(x, y);
                if (Array.Exists(polygon.Nodes, node => Vector2.Distance(node.Position, point) < Math.Abs(node.Radius)))
                    continue;
                var isInside = crossings.FindAll(crossing => crossing > x).Count % 2 == 1;
                Assert.Equal(isInside, polygon.GetContains_Local(point));
            }
        }
    }

    [Fact]
    public void The_nearest_outline_point_lies_on_arcs_and_tangents()
    {
        foreach (var polygon in new[] { CreateRoundedSquare(), CreateRoundedCorner() })
        {
            var outline = Trace(polygon.Nodes);
            for (var x = -4f; x < 4; x += 0.23f)
            {
                for (var y = -4f; y < 4; y += 0.23f)
                {
                    var point = new Vector2(x, y);
                    var found = Vector2.Distance(point, polygon.GetNearest_Local(point));
                    Assert.Equal(Math.Sqrt(Outlines.DistanceSquared(outline, point)), found, 2e-3);
                }
            }
        }
    }

    [Fact]
    public void A_wide_corner_pulls_the_nearest_point()
    {
        PolygonSmooth2D.Node[] nodes =
            [new(new Vector2(-1, 1), 0.1f), new(new Vector2(1, 1), 1), new(new Vector2(1, -1), 0.1f), new(new Vector2(-1, -1), 0.1f)];
        var point = new Vector2(-0.2f, 2);

        Assert.Equal(-0.2f, PolygonSmooth2D.GetNearestInner_Local(nodes, point).GetPositionLocal().X, 1e-4f);
        Expect.More(PolygonSmooth2D.GetNearestInner_Local(nodes, point, modulateByRadius: true).GetPositionLocal().X, 0.5f);
    }

    [Fact]
    public void Several_outlines_act_as_one()
    {
        var multi = new SceneObject().Add<PolygonSmooth2DMulti>();
        multi.Polygons =
        [
            new(CreateRoundedSquare().Nodes),
            new(Array.ConvertAll(CreateRoundedSquare().Nodes, node => node with { Position = node.Position + new Vector2(5, 0) })),
        ];
        multi.RecomputeCache();

        Assert.True(multi.GetContains_Local(new Vector2(5, 0)));
        Assert.False(multi.GetContains_Local(new Vector2(2.5f, 0)));
        Assert.Equal(new Rect(-1.5f, -1.5f, 8, 3), multi.GetBounds_Local(-1));
        Expect.Less(Vector2.Distance(new Vector2(3.5f, 0), multi.GetNearest_Local(new Vector2(3, 0))), 1e-5f);
        Assert.Equal(4, multi.GetNearestInner(new Vector3(3, 0, 0)).GetPositionLocal().X, 1e-5f);
    }

    private static List<Vector2> Trace(PolygonSmooth2D.Node[] nodes)
    {
        var outline = new List<Vector2>();
        foreach (var node in nodes)
        {
            var (begin, end) = (node.CacheData.BeginDir, node.CacheData.EndDir);
            var turn = Math.Atan2(begin.X * end.Y - begin.Y * end.X, Vector2.Dot(begin, end));
            for (var i = 0; i <= 64; i++)
            {
                var (sin, cos) = MathF.SinCos((float)turn * i / 64);
                outline.Add(node.Position + node.Radius * new Vector2(cos * begin.X - sin * begin.Y, sin * begin.X + cos * begin.Y));
            }
        }

        return outline;
    }
}
