using Kelmora.Mathematics;

namespace Kelmora.Tests.Mathematics;

public class PolygonGradient2DTests
{
    // An L with a reflex corner at the origin.
    private static readonly Vector2[] Corner =
        [new(-2, 2), new(2, 2), new(2, 0), new(0, 0), new(0, -2), new(-2, -2)];

    [Theory]
    [InlineData(0, 0, 0, 3, 0.5f, 0, -1)]
    [InlineData(0, 0, 2, 0, 0.5f, 1, 1)]
    [InlineData(0, 1, 0, 1, 0.5f, 0, 0)]
    [InlineData(1, 1.5f, 0, 1, 0.5f, 0.5f, 0)]
    [InlineData(1, 0, 3, 0, 0.5f, 1, 1)]
    [InlineData(1, 4, 2, 1, 0, 1, 4)]
    public void A_square_tells_where_a_point_lies(
        float border, float x, float y, int edge, float along, float depth, float signedDistance)
    {
        var polygon = new SceneObject().Add<PolygonGradient2D>();
        foreach (ref var node in polygon.Nodes.AsSpan())
            node.Delta = node.Position * border;

        var point = polygon.GetNearest_Local(new Vector2(x, y));

        Assert.Equal((edge, along, depth), (point.Index, point.InterpolationX, point.InterpolationY));
        Assert.Equal(signedDistance, polygon.GetSignedDistanceSquaredTo_Local(new Vector2(x, y)));
        Assert.Equal(signedDistance <= 0, polygon.GetContains_Local(new Vector2(x, y)));
    }

    [Fact]
    public void Inside_and_distance_agree_with_a_plain_search_on_a_bent_outline()
    {
        var polygon = new SceneObject().Add<PolygonGradient2D>();
        polygon.Nodes = Array.ConvertAll(Corner, position => new PolygonGradient2D.Node(position));

        for (var x = -3.05f; x < 3; x += 0.1f)
        {
            for (var y = -3.05f; y < 3; y += 0.1f)
            {
                var isInside = Math.Abs(x) < 2 && Math.Abs(y) < 2 && !(x > 0 && y < 0);
                var expected = Outlines.DistanceSquared(Corner, new Vector2(x, y)) * (isInside ? -1 : 1);
                Assert.Equal(expected, polygon.GetSignedDistanceSquaredTo_Local(new Vector2(x, y)), 1e-4f);
            }
        }
    }

    // The offsets of two neighbouring corners: different, equal, and almost equal.
    [Theory]
    [InlineData(2, 6)]
    [InlineData(0, 5)]
    [InlineData(0.00001f, 5.00001f)]
    public void Depth_rises_across_the_border_band(float x, float y)
    {
        var polygon = new SceneObject().Add<PolygonGradient2D>();
        polygon.Nodes =
        [
            new(new Vector2(-6, 10), new Vector2(0, 5)),
            new(new Vector2(6, 12), new Vector2(x, y)),
            new(new Vector2(12, -10), new Vector2(5, -5)),
            new(new Vector2(-12, -8), new Vector2(-3, -4)),
        ];

        for (var edge = 0; edge < 4; edge++)
        {
            for (var along = 0.1f; along < 1; along += 0.2f)
            {
                for (var depth = 0.1f; depth < 1; depth += 0.2f)
                {
                    var there = new PolygonGradient2D.SurfacePoint(polygon.Nodes, edge, along, depth);
                    var found = polygon.GetNearest_Local(there.GetPositionLocal());
                    Assert.Equal(edge, found.Index);
                    Assert.Equal(along, found.InterpolationX, 1e-3f);
                    Assert.Equal(depth, found.InterpolationY, 1e-3f);
                }
            }
        }
    }

    [Fact]
    public void The_world_sees_the_polygon_where_its_object_is()
    {
        var polygon = new SceneObject().Add<PolygonGradient2D>();
        Assert.Equal(-5, polygon.GetSignedDistanceSquaredTo(new Vector3(0, 2, 0)));

        polygon.Transform.LocalPosition = new Vector3(10, 0, 20);
        polygon.Transform.LocalScale = new Vector3(2);

        Assert.Equal(new Rect(8, 18, 4, 4), polygon.GetBounds());
        Assert.Equal(new Rect(-1, -1, 2, 2), polygon.GetBounds_Local());
        Assert.True(polygon.GetContains(new Vector3(11.5f, 0, 21.5f)));
        Assert.Equal(9, polygon.GetSignedDistanceSquaredTo(new Vector3(15, 0, 20)), 1e-4f);
    }

    [Fact]
    public void A_polygon_without_nodes_has_no_nearest_point()
    {
        var polygon = new SceneObject().Add<PolygonGradient2D>();
        polygon.Nodes = [];

        Assert.False(polygon.GetNearest_Local(default).IsValid);
        Assert.Equal(float.MaxValue, polygon.GetSignedDistanceSquaredTo_Local(default));
        Assert.Equal(default, polygon.GetBounds_Local());
    }

    [Fact]
    public void Every_watcher_is_told_although_one_leaves_and_one_throws()
    {
        var polygon = new SceneObject().Add<PolygonGradient2D>();
        var told = new List<string>();
        var leaving = new Watcher { Name = "leaving" };
        var first = new Watcher { Name = "first" };
        leaving.OnTold = () =>
        {
            polygon.RegisterWatcher(first, false);
            polygon.RegisterWatcher(leaving, false);
        };
        foreach (var watcher in new[]
        {
            first,
            leaving,
            new Watcher { Name = "failing", OnTold = () => throw new InvalidOperationException("as the test wants") },
            new Watcher { Name = "last" },
        })
        {
            watcher.Told = told;
            polygon.RegisterWatcher(watcher, true);
        }

        polygon.NotifyNodesChanged();
        polygon.NotifyNodesChanged();

        Assert.Equal(["first", "leaving", "failing", "last", "failing", "last"], told);
    }

    private sealed class Watcher : PolygonGradient2D.IWatcher
    {
        public string Name = "";
        public List<string> Told = [];
        public Action? OnTold;

        public void NotifyChanged(PolygonGradient2D polygon)
        {
            Told.Add(Name);
            OnTold?.Invoke();
        }
    }
}
