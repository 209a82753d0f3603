using Kelmora.Mathematics;
using static Kelmora.Mathematics.SplineBase;

namespace Kelmora.Tests.Mathematics;

public class SplineBaseNativeTests
{
    /// <summary>Node 0 forks to 1, 2 and 3, which join again in 4, and 4 leads to 5.</summary>
    private static SplineBase CreateFork()
    {
        var spline = new SceneObject().Add<SplineBase>();
        spline.Nodes =
        [
            new Node(default, Vector3.UnitX, 1, 2, 3),
            new Node(new Vector3(5, 0, 10), Vector3.UnitX, 4),
            new Node(new Vector3(5, 0, 0), Vector3.UnitX, 4),
            new Node(new Vector3(5, 0, -10), Vector3.UnitX, 4),
            new Node(new Vector3(10, 0, 0), Vector3.UnitX, 5),
            new Node(new Vector3(20, 0, 0), Vector3.UnitX),
        ];
        spline.EntryPoints = [0, 4];
        spline.UpdateCacheValues();
        return spline;
    }

    [Fact]
    public void Links_are_sampled_every_two_units()
    {
        var native = new SplineBaseNative();
        native.Initialise(CreateFork());

        var segment = native.Segments[1];
        Assert.Equal((0, 2, 5f), (segment.FromNodeId, segment.ToNodeId, segment.Distance));
        var points = native.Points.AsSpan(segment.Points.start, segment.Points.length).ToArray();
        Assert.Equal([0f, 2, 2, 1], points.Select(point => MathF.Round(point.Distance, 4)));
        Assert.Equal([0f, 2, 4, 5], points.Select(point => point.Position.X));
        Assert.Equal([new(0, 3), new(6, 1)], native.EntryPoints.AsSpan().ToArray());

        native.Dispose();
        native.Dispose();
        Assert.False(native.IsCreated);
    }

    [Fact]
    public void A_seed_holds_the_route_as_one_digit_per_fork()
    {
        var native = new SplineBaseNative();
        native.Initialise(CreateFork());
        var seed = 14u;
        // The fork of three ends no segment here; any segment that reached it would read the same digit.
        native.Segments[0].NextSegments = new IndexRange(0, 3);

        Assert.Equal((2, 4u), (native.ConsumeSeed(0, ref seed), seed));
        Assert.Equal((0, 4u), (native.ConsumeSeed(1, ref seed), seed));
    }

    [Fact]
    public void Walkers_cross_the_network_without_losing_distance()
    {
        var spline = CreateFork();
        var native = new SplineBaseNative();
        native.Initialise(spline);
        var walker = new SplineBaseNative.Walker(1, 0);
        var onSpline = new Walker(spline, 0, 1);

        // Whole steps end on points, others between them.
        foreach (var step in new[] { 1f, 1, 2, 0.5f, 3.5f, 2.25f, 6 })
        {
            var amount = step;
            while (!native.Advance(ref walker, ref amount) && native.AdvanceToNextSegment(ref walker, 0))
            {
            }

            onSpline.MoveForward(step);
            Expect.Less(Vector3.Distance(onSpline.GetPosition(), native.GetPosition(walker)), 1e-4f);
            Assert.Equal(0, amount);
        }

        var rest = 10f;
        Assert.False(native.Advance(ref walker, ref rest));
        Assert.True(native.IsTerminated(walker));
        Assert.False(native.AdvanceToNextSegment(ref walker, 0));
        Assert.Equal(6.25f, rest, 1e-4f);
    }

    [Fact]
    public void Walkers_are_found_and_drawn_near_a_position()
    {
        var native = new SplineBaseNative();
        native.Initialise(CreateFork());

        var nearest = native.GetNearestPoint(new Vector3(14.2f, 0, 3));
        Assert.Equal(new Vector3(14, 0, 0), native.GetPosition(nearest));
        // All three branches end in node 4, where the last link begins: of equally near points the last one counts.
        Assert.Equal(new SplineBaseNative.Walker(6, 0), native.GetNearestPoint(new Vector3(10, 0, 0)));

        Assert.True(native.AdvanceToNearest(ref nearest, new Vector3(17, 0, -2)));
        Assert.Equal(17, native.GetPosition(nearest).X, 1e-4f);
        Assert.False(native.AdvanceToNearest(ref nearest, new Vector3(30, 0, 0)));
    }
}
