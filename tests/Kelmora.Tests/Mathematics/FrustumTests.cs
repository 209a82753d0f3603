/*
 * Tests which points and boxes a view of 90 degrees can see. With that angle a point is inside
 * while x and y are smaller in size than z, which makes the expected values easy to work out by
 * hand.
 */
using Kelmora.Mathematics;

namespace Kelmora.Tests.Mathematics;

public class FrustumTests
{
    // The view looks along z from the origin, 90 degrees wide and high.
    private static readonly Frustum4 View = new(Matrix.Perspective(90, 1, 0.3f, 100) * Matrix.Scaled(new(1, 1, -1)));

    [Theory]
    [InlineData(0, 0, 5, true)]
    [InlineData(0, 0, 1e6f, true)]
    [InlineData(5, 0, 5, false)]
    [InlineData(4, -4, 5, true)]
    [InlineData(0, 6, 5, false)]
    [InlineData(0, 0, -1, false)]
    public void A_point_is_visible_between_the_side_planes_however_far(float x, float y, float z, bool isVisible)
    {
        // (4, -4, 5) lies inside, while (5, 0, 5) is exactly on a side plane and counts as
        // outside. The far distance of 100 does not limit the test.
        Assert.Equal(isVisible, View.GetIsVisible(new Vector3(x, y, z)));
        Assert.Equal(isVisible, View.GetVisibility(new Vector3(x, y, z)) > 0);
    }

    [Fact]
    public void A_box_is_visible_when_no_plane_has_all_of_it_outside()
    {
        // The second vector reaches 1 to each side of the centre. The box at x = 6 has a corner at
        // (5, 6) in x and z, which is inside; at x = 7 the best corner is (6, 6), only on the
        // plane.
        Assert.True(View.GetIsVisible(new Vector3(6, 0, 5), new Vector3(1)));
        Assert.False(View.GetIsVisible(new Vector3(7, 0, 5), new Vector3(1)));
        Expect.More(View.GetVisibility(new Vector3(0, 0, 5), new Vector3(100)), 0);
        // A frustum made without a camera sees nothing, not even a large box around the origin.
        Assert.False(new Frustum4((Kelmora.Engine.Graphics.Camera?)null).GetIsVisible(default, new Vector3(100)));
    }
}
