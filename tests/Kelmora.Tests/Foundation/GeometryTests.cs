/*
 * Checks the numeric and geometric helpers: seeded numbers, rectangles, conversions between the
 * ground plane and space, and projections of cameras and rays. Expected values are worked out by
 * hand from small inputs, except the seeded ones, which are pinned results.
 */
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;

namespace Kelmora.Tests.Foundation;

public sealed class GeometryTests
{
    [Fact]
    public void Seeded_numbers_never_change()
    {
        // A change to the formula fails here even if its numbers are just as well spread, because
        // the same seed must go on giving the same result.
        Assert.Equal((1504, 31896, 8517),
            (Mathf2.SeededRandom(0), Mathf2.SeededRandom(1), Mathf2.SeededRandom(12345)));
        Assert.Equal(0.734375f, Mathf2.SeededRandomUF(0));
        Assert.Equal((0u, 1461u), (Mathf2.Permute(0), Mathf2.Permute(1)));
    }

    /// <summary>
    /// A reversed range works as well: (2.5 − 10) / (0 − 10) = 0.75. An empty range has no share to
    /// divide, so it gives 0 below its point and 1 from the point on.
    /// </summary>
    [Theory]
    [InlineData(0, 10, 2.5f, 0.25f)]
    [InlineData(10, 0, 2.5f, 0.75f)]
    [InlineData(3, 3, 2.9f, 0)]
    [InlineData(3, 3, 3, 1)]
    public void Unlerp(float min, float max, float value, float expected) =>
        Assert.Equal(expected, Mathf2.Unlerp(min, max, value));

    [Fact]
    public void Rectangles()
    {
        // Spans x from 1 to 5 and y from 2 to 10, on which the results below rest.
        var rect = new Rect(1, 2, 4, 8);
        Assert.Equal(new Vector2(2, 6), rect.Lerp(0.25f, 0.5f));
        Assert.Equal(new Vector2(0.25f, 0.5f), rect.Unlerp(new Vector2(2, 6)));
        // Without a width there is no position to compute, and the middle is returned instead of a
        // division by zero.
        Assert.Equal(0.5f, (rect with { Width = 0 }).UnlerpX(99));
        // The order is left, low y, right, high y: the corner moves by (1, 2), and the size grows
        // to 4 + 1 + 3 and 8 + 2 + 4.
        Assert.Equal(new Rect(0, 0, 8, 14), rect.Expand(1, 2, 3, 4));
        Assert.Equal(rect, rect.Expand(3).Inset(3));
        Assert.Equal(new Vector2(5, 2), rect.Clamp(new Vector2(9, -1)));
        Assert.Equal(Rect.FromMinMax(0, 2, 5, 20), rect.ExpandToInclude(new Vector2(0, 20)));
        Assert.Equal(Rect.FromMinMax(3, 2, 5, 3), rect.RestrictToWithin(new Rect(3, 0, 9, 3)));
        Assert.True(rect.Contains(rect) && !rect.Contains(rect.Expand(0, 0, 1, 0)));
        // Whole-number rectangles exclude their far edge, so 7 is held at 3, not 4.
        Assert.Equal(new Int2(3, 0), new RectInt(0, 0, 4, 4).RestrictToWithin(new Int2(7, -1)));
        Assert.Equal(new RectInt(0, 0, 9, 4), new RectInt(0, 0, 4, 4).ExpandToInclude(new RectInt(8, 1, 1, 1)));
    }

    [Fact]
    public void The_ground_plane_of_the_world()
    {
        Assert.Equal(new Vector3(1, 5, 2), new Vector2(1, 2).Y(5));
        Assert.Equal(new Vector2(1, 3), new Vector3(1, 2, 3).XZ());
        // Halves go to the even neighbour: 0.5 to 0, 1.5 to 2 and −2.5 to −2.
        Assert.Equal(new Int3(0, 2, -2), new Vector3(0.5f, 1.5f, -2.5f).RoundToInt());
        Expect.More(Vector2.UnitX.Cross(Vector2.UnitX.Normal()), 0);
    }

    [Fact]
    public void A_view_from_above_sees_its_patch_of_ground()
    {
        var camera = new SceneObject("camera").Add<Camera>();
        camera.IsOrthographic = true;
        camera.OrthographicSize = 5;
        camera.PixelRect = new Rect(0, 0, 200, 100);
        camera.Transform.Position = new Vector3(20, 30, 40);
        camera.Transform.Rotation = Turn.Euler(90, 0, 0);

        var ground = camera.ProjectViewportToWorld(Vector3.UnitY, 2);
        // Looking straight down, the view reaches 5 to each side along z, and twice that along x
        // because the picture is 200 by 100. Around (20, 40) this gives 10 to 30 and 35 to 45; the
        // camera's height plays no part without perspective.
        Assert.Equal(new Rect(10, 35, 20, 10), ground, (a, b) => (a.Min - b.Min).Length() + (a.Max - b.Max).Length() < 0.01f);

        var ray = new Ray(new Vector3(0, 10, 0), new Vector3(0, -1, 0));
        Assert.Equal(new Vector3(0, 4, 0), ray.ProjectTo(Vector3.UnitY, new Vector3(7, 4, 7)));
        // The ray counts as an endless line: the point lies behind its origin, yet only the 3 to
        // the side matters, squared to 9.
        Assert.Equal(9, ray.DistanceSqrTo(new Vector3(3, 99, 0)), 3);
    }
}
