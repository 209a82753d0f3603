/*
 * Draws one red gizmo line and checks that it appears in the next render and is gone in the one
 * after.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Tests.Graphics;

public class GizmosTests
{
    [Fact]
    public void A_line_shows_for_one_frame_in_its_colour()
    {
        using var context = new OffscreenContext();
        Gizmos.Color = new(1, 0, 0);
        Gizmos.Line(new(-1, 0.1f, 5), new(1, 0.1f, 5));
        // The line must have kept its red from the moment of the call, not take the colour current
        // at render time.
        Gizmos.Color = Color.White;
        var picture = context.Render();
        Assert.InRange(picture.Count(DrawnPicture.IsRed), picture.Width / 8, picture.Width * 2);
        Assert.Equal(0, context.Render().Count(DrawnPicture.IsRed));
        Assert.Empty(context.Errors);
    }
}
