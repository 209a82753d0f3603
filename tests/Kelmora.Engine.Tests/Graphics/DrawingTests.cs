using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Tests.Graphics;

public class DrawingTests
{
    private static readonly Color Red = new(1, 0, 0);
    private static readonly Color Green = new(0, 1, 0);

    [Fact]
    public void Clockwise_faces_show_and_others_do_not()
    {
        using var context = new OffscreenContext();
        var solid = Shapes.Plain(Red);
        var square = Shapes.Square();
        Draw.Mesh(square, 0, solid, Matrix.Moved(new(0, 0, 5)));
        var picture = context.Render();
        Assert.Empty(context.Errors);
        Assert.True(Picture.IsRed(picture.Middle));

        Draw.Mesh(square, 0, solid, Matrix.Placed(new(0, 0, 5), Turn.Euler(0, 180, 0), Vector3.One));
        Assert.Equal(0, context.Render().Count(Picture.IsRed));

        Draw.Mesh(square, 0, solid, Matrix.Placed(new(0, 0, 5), Quaternion.Identity, new(-1, 1, 1)));
        Assert.True(Picture.IsRed(context.Render().Middle), "a mirrored object still shows its front");
    }
}
