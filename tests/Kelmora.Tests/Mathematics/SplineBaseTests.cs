using Kelmora.Mathematics;
using static Kelmora.Mathematics.SplineBase;

namespace Kelmora.Tests.Mathematics;

public class SplineBaseTests
{
    private static SplineBase Create(InterpolationModes mode, params Node[] nodes)
    {
        var spline = new SceneObject().Add<SplineBase>();
        spline.InterpolationMode = mode;
        spline.Nodes = nodes;
        spline.EntryPoints = [0];
        spline.UpdateCacheValues();
        return spline;
    }

    /// <summary>A straight chain along x with a node every 10 units.</summary>
    private static SplineBase CreateChain(int count)
    {
        var nodes = new Node[count];
        for (var i = 0; i < count; i++)
            nodes[i] = new Node(new Vector3(i * 10, 0, 0), Vector3.UnitX, i + 1 < count ? [i + 1] : []);
        return Create(InterpolationModes.Linear, nodes);
    }

    private static void AssertNear(Vector3 expected, Vector3 actual, float within = 1e-3f) =>
        Assert.True(Vector3.Distance(expected, actual) < within, $"expected {expected}, was {actual}");

    [Theory]
    [InlineData(InterpolationModes.Bezier, 0, 1, 10, 0, 0, -1, 10, 5, 2.5f)]
    [InlineData(InterpolationModes.Rounded, 0, 1, 10, 10, 1, 0, 15.70796f, 2.928932f, 7.071068f)]
    [InlineData(InterpolationModes.Circular, 0, 1, 2, 0, 0, -1, 3.141593f, 1, 1)]
    [InlineData(InterpolationModes.Rounded, 1, 0, 10, 4, 1, 0, 10.77033f, 5, 2)]
    [InlineData(InterpolationModes.Circular, 1, 0, 10, 0, 1, 0, 10, 5, 0)]
    public void A_link_has_the_length_and_middle_of_its_shape(
        InterpolationModes mode, float dx1, float dz1, float x, float z, float dx2, float dz2, float length, float midX, float midZ)
    {
        var spline = Create(mode,
            new Node(default, new Vector3(dx1, 0, dz1), 1), new Node(new Vector3(x, 0, z), new Vector3(dx2, 0, dz2)));

        Assert.Equal(length, spline.LinkCaches[0].Distance, 1e-4f);
        AssertNear(new Vector3(midX, 0, midZ), spline.Interpolate(0, 0, 0.5f));
    }

    [Theory]
    [InlineData(InterpolationModes.Rounded)]
    [InlineData(InterpolationModes.Circular)]
    public void Arcs_join_without_gaps_and_at_even_speed(InterpolationModes mode)
    {
        var random = new Random(7);
        for (var round = 0; round < 200; round++)
        {
            var spline = Create(mode,
                new Node(RandomPlace(), RandomDirection(), 1), new Node(RandomPlace(), RandomDirection()));
            var length = spline.LinkCaches[0].Distance;
            AssertNear(spline.Nodes[0].Position, spline.Interpolate(0, 0, 0), 0.01f);
            AssertNear(spline.Nodes[1].Position, spline.Interpolate(0, 0, 1), 0.01f);

            const int Steps = 400;
            for (var i = 0; i < Steps; i++)
            {
                var step = spline.Interpolate(0, 0, (i + 1f) / Steps) - spline.Interpolate(0, 0, (float)i / Steps);
                Assert.Equal(length / Steps, step.Length(), length / Steps * 0.05f + 1e-3f);
                if (spline.CacheValues[0] != 0)
                    AssertNear(spline.InterpolateF(0, 0, (i + 0.5f) / Steps), step / step.Length(), 0.1f);
            }
        }

        Vector3 RandomPlace() => new(random.NextSingle() * 40, 0, random.NextSingle() * 40);

        Vector3 RandomDirection()
        {
            var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
            return new Vector3(sin, 0, cos);
        }
    }

    [Theory]
    [InlineData(InterpolationModes.Linear)]
    [InlineData(InterpolationModes.Rounded)]
    [InlineData(InterpolationModes.Circular)]
    public void A_straight_link_is_as_long_as_its_way_whatever_its_heading(InterpolationModes mode)
    {
        for (var heading = 0; heading < 720; heading++)
        {
            var way = Turn.Euler(0, heading * 0.5f, 0).Rotate(new(20, 0, 7));
            // Every second link climbs, and none is exactly straight.
            var spline = Create(mode,
                new Node(default, mode == InterpolationModes.Linear ? default : way + new Vector3(1e-3f, heading % 2 * 9, 0), 1), new Node(way, way));
            Assert.Equal(way.Length(), spline.LinkCaches[0].Distance, 1e-3f);

            var walker = new Walker(spline, 0);
            walker.MoveForward(way.Length() / 2);
            AssertNear(way / 2, walker.GetPosition(), 0.01f);
            AssertNear(way / way.Length(), walker.GetForward());
        }
    }

    [Fact]
    public void Pieces_of_a_link_are_its_straights_and_arcs()
    {
        var spline = Create(InterpolationModes.Rounded,
            new Node(default, Vector3.UnitZ, 1), new Node(new Vector3(10, 0, 15), Vector3.UnitX));
        var length = 5 + 5 * MathF.PI;

        Assert.Equal(new SegmentData(0, 0, 5 / length, length, 0), spline.GetSegment(0, 0, 0));
        Assert.Equal(10, spline.GetSegment(0, 0, 1).Radius, 1e-4f);
        Assert.Equal(1, spline.GetSegment(0, 0, 1).InterpTo, 1e-4f);
        Assert.Equal(SegmentData.Invalid, spline.GetSegment(0, 0, 3));
    }

    [Fact]
    public void A_walker_stops_at_the_end_and_never_goes_back_over_a_node()
    {
        var walker = new Walker(CreateChain(3), 0);

        walker.MoveForward(5);
        walker.MoveForward(5);
        Assert.Equal((1, 0f), (walker.Id, walker.Interpolation));

        walker.MoveForward(4);
        walker.MoveForward(-9);
        Assert.Equal((1, 0f), (walker.Id, walker.Interpolation));
        AssertNear(new Vector3(13, 0, 0), walker.GetPosition(3));

        walker.MoveForward(100);
        Assert.Equal((1, 1f, true), (walker.Id, walker.Interpolation, walker.IsAtEnd));
        AssertNear(new Vector3(20, 0, 0), walker.GetPosition());
    }

    [Fact]
    public void A_seed_determines_the_whole_route()
    {
        // Every node forks to both nodes of the next row.
        var nodes = new Node[20];
        for (var i = 0; i < nodes.Length; i++)
        {
            var next = i / 2 * 2 + 2;
            nodes[i] = new Node(new Vector3(i / 2, 0, i % 2), Vector3.UnitX, next < nodes.Length ? [next, next + 1] : []);
        }

        var spline = Create(InterpolationModes.Linear, nodes);
        var routes = new HashSet<string>();
        for (uint seed = 1; seed <= 100; seed++)
        {
            var route = Route(seed * 2654435761);
            Assert.Equal(route, Route(seed * 2654435761));
            routes.Add(route);
        }

        Expect.More(routes.Count, 50);

        string Route(uint seed)
        {
            var walker = new Walker(spline, 0, seed);
            var route = "";
            while (!walker.IsAtEnd)
            {
                route += walker.NextN;
                walker.MoveToNext();
            }

            return route;
        }
    }

    [Fact]
    public void The_nearest_place_is_found_on_every_branch()
    {
        var spline = Create(InterpolationModes.Linear,
            new Node(default, Vector3.UnitX, 1, 2), new Node(new Vector3(10, 0, 10), Vector3.UnitX), new Node(new Vector3(10, 0, -10), Vector3.UnitX));

        var walker = spline.GetNearestPosition(new Vector3(5, 0, -5));
        AssertNear(new Vector3(5, 0, -5), walker.GetPosition());
        Assert.Equal(2, walker.NextId);

        spline.Nodes = [new Node(default, Vector3.UnitX, 1), new Node(default, Vector3.UnitX)];
        spline.UpdateCacheValues();
        Assert.Null(spline.GetNearestPosition(default).Spline);
    }

    [Fact]
    public void Deleting_a_node_joins_its_neighbours_and_renumbers_the_rest()
    {
        var spline = CreateChain(6);
        spline.EntryPoints = [0, 3, 4];

        spline.DeleteNode(3);

        Assert.Equal([[1], [2], [3], [4], []], Array.ConvertAll(spline.Nodes, node => node.NextNodes));
        Assert.Equal(40, spline.Nodes[3].Position.X);
        Assert.Equal([0, 3], spline.EntryPoints);
    }

    [Fact]
    public void A_duplicate_stands_between_a_node_and_its_successors()
    {
        var spline = CreateChain(3);
        spline.EntryPoints = [0, 2];
        var before = spline.GetHashCode();

        Assert.Equal(2, spline.DuplicateNode(1));

        Assert.Equal([[1], [2], [3], []], Array.ConvertAll(spline.Nodes, node => node.NextNodes));
        Assert.Equal(spline.Nodes[1].Position, spline.Nodes[2].Position);
        Assert.Equal([0, 3], spline.EntryPoints);
        Assert.Equal([10, 0, 10], Array.ConvertAll(spline.LinkCaches, link => link.Distance));
        Assert.NotEqual(before, spline.GetHashCode());
    }

    [Fact]
    public void Local_splines_move_with_their_object()
    {
        var spline = CreateChain(2);
        spline.Transform.LocalPosition = new Vector3(0, 5, 0);
        Assert.Equal(Vector3.One, spline.TransformPoint(Vector3.One));

        spline.Space = Spaces.Local;
        Assert.Equal(new Vector3(1, 6, 1), spline.TransformPoint(Vector3.One));
        Assert.Equal(Vector3.One, spline.InverseTransformPoint(new Vector3(1, 6, 1)));
    }
}
