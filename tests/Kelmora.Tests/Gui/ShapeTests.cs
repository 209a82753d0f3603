using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Tests.Gui;

public sealed class ShapeTests : IDisposable
{
    private readonly TestWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>A shape on 200 x 100 units around the middle, with its vertices, triangles, and where one of them lies.</summary>
    public static TheoryData<string, Graphic, int, int, int, float, float> Shapes => new()
    {
        { "disc: begins at the top", new UICircle(), 64, 62, 0, 0, 50 },
        { "disc: a quarter on, at the right", new UICircle(), 64, 62, 16, 100, 0 },
        { "ring: the hole, a fifth of 75", new UIRing { RingRadiusInner = 15 }, 128, 128, 1, 0, 10 },
        { "ring: by its thickness", new UIRing { RingRadiusInner = 0, RingRadiusOuter = 30 }, 128, 128, 1, 0, 30 },
        { "half a ring stays open", new UIRing { ArcN = 0.5f, Segments = 4 }, 8, 6, 4, 100, 0 },
        { "ring: nothing without steps", new UIRing { Segments = 0 }, 0, 0, -1, 0, 0 },
        { "arc: a quarter fills all", new UIArc { AngTo = 90 }, 64, 62, 63, 100, -50 },
        { "arc: over the top", new UIArc { AngFrom = -60, AngTo = 60, Segments = 3 }, 3, 1, 1, 0, 50 },
        { "rounded", new UIRoundedRectangle(), 32, 30, 0, 70, 50 },
        { "sharp corner", new UIRoundedRectangle { CornerRadii = [0, 0, 0, 0] }, 4, 2, 1, 100, -50 },
        { "cut off corners", new UIRoundedRectangle { Invert = true }, 36, 28, 0, 100, 50 },
        { "band outside", new UIRoundedRectangle { Fill = false, BorderWidth = 10 }, 64, 64, 1, 70, 60 },
        { "polygon beyond its rectangle", new UIPolygon { Vertices = [new(-10, 0.5f), new(1, 0), new(11, 1)] }, 3, 1, 0, -110, 0 },
        { "polygon with a dent", new UIPolygon { Vertices = [new(0, 0), new(0.5f, 0.5f), new(1, 0), new(1, 1), new(0, 1)] }, 5, 3, 1, 0, 0 },
        { "gradient", new UIGradient { Gradient = new ColorGradient() }, 6, 4, 5, 100, 50 },
        { "gradient that bows",
            new UIGradient { Gradient = new ColorGradient(), BottomAngFrom = -60, BottomAngTo = 60, BottomSegments = 3, BottomArcHeight = 20 }, 9, 8,
            1, 0, -30 },
        { "leaning picture", new UIImageUV2 { Skew = new(0.2f, 0) }, 4, 2, 1, -80, 50 },
    };

    [Theory]
    [MemberData(nameof(Shapes))]
    public void A_shape_is_made_of_few_triangles_in_the_right_places(string what, Graphic shape, int vertices, int triangles, int vertex, float x, float y)
    {
        var thing = RectObjects.NewRect(what);
        thing.Rect().SizeDelta = new(200, 100);
        thing.Add(shape);
        _world.Scene.Add(thing);
        Assert.Equal((vertices, triangles * 3), (shape.Mesh.VertexCount, shape.Mesh.Indices.Length));
        if (vertex >= 0)
            Assert.True(Vector2.Distance(new(x, y), new(shape.Mesh.Positions[vertex].X, shape.Mesh.Positions[vertex].Y)) < 0.01f,
                $"{shape.Mesh.Positions[vertex]}");
    }

    [Fact]
    public void A_polygon_with_vertices_in_the_wrong_order_is_reported()
    {
        _world.Log.Expect("Unable to find vertex, 4 verts left");
        var polygon = _world.Scene;
        var thing = RectObjects.NewRect("polygon");
        var shape = thing.Add(new UIPolygon { Vertices = [new(0, 1), new(1, 1), new(1, 0), new(0, 0)] });
        polygon.Add(thing);
        Assert.Equal(0, shape.Mesh.Indices.Length);
        Assert.Single(_world.Log.Errors);
    }

    [Fact]
    public void A_layout_is_reached_step_by_step_and_switches_objects_off_at_the_end()
    {
        var root = RectObjects.NewRect("page");
        var (plate, extra) = (root.AddRect("plate"), root.AddRect("extra"));
        var layouts = root.Add<UILayoutCapture>();
        layouts.Items = [new(plate.Rect(), Mask: UILayoutCapture.ControlMask.All), new(extra.Rect(), Mask: UILayoutCapture.ControlMask.Enabled)];
        plate.Rect().At(new(0, 1), new(0, 0), new(400, 300));
        extra.Active = false;
        layouts.Add("Large");
        plate.Rect().At(new(0, 1), new(0, 0), new(200, 100));
        extra.Active = true;
        _world.Scene.Add(root);

        layouts.Apply("Large", 0.5f);
        layouts.Apply("Large", 0.5f);
        Assert.Equal((new Vector2(350, 250), true), (plate.Rect().Size, extra.Active));
        layouts.Apply("Large", 1);
        Assert.Equal((new Vector2(400, 300), false, 0f), (plate.Rect().Size, extra.Active, layouts.GetVariance(layouts.GetLayout("Large"))));
        layouts.Apply("Unknown", 1);
    }

    [Fact]
    public void A_new_theme_keeps_darker_and_lighter_shades()
    {
        var theme = new SceneObject("theme").Add(new UIPanelColours { NormalColor = new(0.2f, 0.4f, 0.6f) });
        var root = RectObjects.NewRect("page");
        foreach (var color in (Color[])[new(0.2f, 0.4f, 0.6f), new(0.1f, 0.2f, 0.3f), new(1, 1, 1)])
        {
            var image = root.AddRect<Image>("image");
            image.Color = color;
            theme.Graphics.Add(image);
        }
        theme.SetColor(new(0.8f, 0.6f, 0));
        Assert.Equal([new(0.8f, 0.6f, 0), new(0.4f, 0.3f, 0), new(1, 1, 1)], theme.Graphics.Select(graphic => graphic.Color));
    }

    [Fact]
    public void A_dialog_darkens_the_picture_behind_it_and_pops_into_its_place()
    {
        var root = RectObjects.NewRect("dialogs");
        var dim = root.AddRect<Image>("dim");
        dim.Color = new(0, 0, 0, 0.6f);
        var box = root.AddRect("box");
        box.Active = false;
        var dialog = box.Add<DialogBox>();
        root.Add(new DialogBoxManager { AutoDisable = false, BackAction = GUIManager.BackActions.Entry, DimPanel = dim });
        _world.Scene.Add(root);
        _world.Step(2);
        Assert.False(dim.SceneObject.Active);

        dialog.Show();
        Assert.Equal((0.4f, true), (box.Transform.LocalScale.X, dim.IsHitTarget));
        _world.Run(0.3);
        Assert.Equal((1.05f, 0.6f), (MathF.Round(box.Transform.LocalScale.X, 2), dim.Color.A));
        _world.Run(0.4);
        Assert.Equal(1, box.Transform.LocalScale.X);
        dialog.Hide();
        _world.Run(0.1);
        Assert.True(box.Active && dim.Color.A is > 0 and < 0.6f);
        _world.Run(0.3);
        Assert.False(box.Active || dim.SceneObject.Active || dim.IsHitTarget);
    }
}
