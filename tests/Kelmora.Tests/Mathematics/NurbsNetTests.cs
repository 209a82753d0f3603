using Kelmora.Mathematics;

namespace Kelmora.Tests.Mathematics;

public class NurbsNetTests
{
    [Fact]
    public void The_surface_passes_through_the_points_and_positions_are_found_in_it()
    {
        var net = new SceneObject().Add<NurbsNet>();
        Assert.Equal(new Vector3(0.5f, 0, 0.5f), net.TransformPoint(new Vector2(0.5f)));

        net.Size = new Int2(3, 2);
        net.vertices = [new(default), new(new(2, 1, 0)), new(new(4, 0, 1)), new(new(0, 0, 2)), new(new(2, 0, 3)), new(new(5, 0, 4))];
        for (var i = 0; i < 6; i++)
            Assert.Equal(net.vertices[i].Position, net.TransformPoint(new Vector2(i % 3, i / 3)));

        // The place lies in the second cell, a quarter along the row and half way up; all lines are straight.
        Vector2 from = Vector2.Lerp(new(2, 0), new(4, 1), 0.25f), to = Vector2.Lerp(new(2, 3), new(5, 4), 0.25f);
        var found = net.GetInterpolation((from + to) / 2);
        Expect.Less(Vector2.Distance(new Vector2(1.25f, 0.5f), found), 1e-4f);
        Assert.Equal(default, net.GetInterpolation(new Vector2(-1, 1)));
    }

    [Fact]
    public void Two_lines_come_closest_once_unless_they_are_parallel()
    {
        Assert.True(GeometryUtils.SegmentSegmentCPA(out var c0, out var c1, default, Vector3.UnitX, new(3, 1, 5), new(3, 1, 6)));
        Assert.Equal((new Vector3(3, 0, 0), new Vector3(3, 1, 0)), (c0, c1));
        Assert.False(GeometryUtils.SegmentSegmentCPA(out c0, out _, default, Vector3.UnitX, Vector3.UnitY, new(1, 1, 0)));
        Assert.Equal(default, c0);
    }
}
