using Kelmora.Content.Kinds;
using Kelmora.Content.Places;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Tests.Gui;

public class InterfaceSceneTests
{
    [Fact]
    public void Pages_stay_where_they_are_when_models_are_drawn_among_them()
    {
        using var context = new OffscreenContext(192, 108);
        context.Camera.CullingMask = Layers.SeenOnLand;
        InterfaceScene.Build(context.Scene);
        var root = context.Scene.Roots.Single(thing => thing.Get<GUIRootKv>() is not null);
        var panel = root.AddRect<Image>("panel");
        panel.Color = new(0, 0, 1);
        panel.RectTransform.At(Vector2.Zero, new(960, 0), new(960, 1080));
        // The place lies in the lower left, and reaches below the panel on the right.
        var place = root.AddRect("place");
        place.Rect().At(Vector2.Zero, new(480, 270), new(960, 540));
        var model = new SceneObject("model", place) { Layer = Layers.Interface };
        model.Transform.LocalScale = new(480, 270, 1);
        model.Transform.LocalPosition = new(480, 270, 0);
        var renderer = model.Add<MeshRenderer>();
        renderer.Mesh = Shapes.Square();
        renderer.Material = Shapes.Plain(new(0, 1, 0));

        var flat = context.Render();
        Assert.False(DrawnPicture.IsGreen(flat[72, 54]));
        root.Get<GUIRootKv>()!.RegisterRequire3D(true);
        FrameLoop.Step();
        var deep = context.Render();
        Assert.True(DrawnPicture.IsGreen(deep[72, 54]), "the model is there");
        Assert.True(!DrawnPicture.IsGreen(deep[44, 54]) && !DrawnPicture.IsGreen(deep[72, 20]), "and no larger than its place");
        foreach (var x in new[] { 20, 98, 120, 190 })
            Assert.Equal((x, flat[x, 54]), (x, deep[x, 54]));
        root.Get<GUIRootKv>()!.RegisterRequire3D(false);
        Assert.Equal(flat.Pixels, context.Render().Pixels);
        Assert.Empty(context.Errors);
    }
}
