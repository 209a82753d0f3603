/*
 * What a canvas draws is checked by counting or picking pixels of a small offscreen picture. Most
 * tests build a canvas root, add it to the scene, put graphics or models below it, render, change
 * one property and render again. The picture is 192 by 108 and the canvas 1920 by 1080 units, so
 * ten units make one pixel, and the expected columns and counts follow from that.
 */
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;

namespace Kelmora.Engine.Tests.Interface;

public sealed class CanvasModeTests
{
    private const int ModelLayer = 5;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Models_are_drawn_between_the_backdrop_and_the_interface(bool isOrthographic)
    {
        using var context = new OffscreenContext(192, 108);
        // The main camera leaves out the layer of the model, and the interface camera draws that
        // layer only. The model can thus reach the picture only through the second camera.
        context.Camera.CullingMask = ~(1 << ModelLayer);
        context.Camera.Background = Color.Black;
        var camera = context.Scene.Add("interface camera").Add<Camera>();
        camera.IsOrthographic = isOrthographic;
        camera.CullingMask = 1 << ModelLayer;
        // Clearing depth alone keeps the colours that are already in the picture, so the backdrop
        // stays visible around the model.
        camera.Clear = ClearMode.Depth;
        camera.Depth = 10;
        // The camera stands far off and is turned, so the checks below hold only if the canvas is
        // laid out relative to it.
        camera.Transform.Position = new(500, 20, -3);
        camera.Transform.Rotation = Turn.Euler(0, 40, 0);

        var root = RectObjects.NewRect("canvas");
        var canvas = root.Add<Canvas>();
        canvas.Camera = camera;
        context.Scene.Add(root);
        var backdrop = Add("backdrop", 0, 1920, Color.Hex(0xFF0000));
        backdrop.SceneObject.Add<CanvasGroup>().IsBackdrop = true;
        // The front starts at 960 units, which is column 96, and covers the right half.
        var front = Add("front", 960, 960, Color.Hex(0x0000FF));

        // The place is 960 units wide, and lies around the middle of the screen.
        var place = root.AddRect("place");
        place.Layer = ModelLayer;
        var model = new SceneObject("model", place) { Layer = ModelLayer };
        model.Transform.LocalPosition = new(0, 0, 1);
        var renderer = model.Add<MeshRenderer>();
        renderer.Mesh = Shapes.Square();
        renderer.Material = Shapes.Plain(Color.Hex(0x00FF00));
        var width = renderer.Mesh.Bounds.Size.X;
        // Dividing by the width of the mesh makes the model 960 units wide whatever size the
        // square has. Around the middle it spans 480 to 1440 units, or columns 48 to 144.
        model.Transform.LocalScale = new(960 / width, 960 / width, 1);

        canvas.Mode = CanvasMode.Camera;
        var picture = context.Render();
        // Column 40 lies left of the model, 52 and 94 lie on it, and 98 lies where the front
        // covers it.
        Assert.True(DrawnPicture.IsRed(picture[40, 54]), "the backdrop beside the model");
        Assert.True(DrawnPicture.IsGreen(picture[52, 54]), "the model over the backdrop");
        Assert.True(DrawnPicture.IsGreen(picture[94, 54]));
        Assert.True(DrawnPicture.IsBlue(picture[98, 54]), "the interface over the model");
        Assert.Same(front, InterfaceRay.FindFirst(new(100, 50)).Graphic);
        Assert.Equal(96, canvas.ScreenRect(front.RectTransform).XMin, 0.01f);

        // With the camera off the model is gone, so column 94 turns from green to red. The front
        // must keep its place in this mode.
        canvas.Mode = CanvasMode.Overlay;
        camera.Enabled = false;
        picture = context.Render();
        Assert.True(DrawnPicture.IsRed(picture[94, 54]) && DrawnPicture.IsBlue(picture[98, 54]));
        Assert.Equal(96, canvas.ScreenRect(front.RectTransform).XMin, 0.01f);
        Assert.Empty(context.Errors);

        // Both images are as high as the canvas, so only x and width decide which columns they
        // cover.
        Image Add(string name, float x, float width, Color color)
        {
            var image = root.AddRect<Image>(name);
            image.RectTransform.At(Vector2.Zero, new(x, 0), new(width, 1080));
            image.Color = color;
            return image;
        }
    }

    [Fact]
    public void Masks_cut_off_and_groups_fade_the_graphics_below_them()
    {
        using var context = new OffscreenContext(192, 108);
        var root = RectObjects.NewRect("canvas");
        root.Add<Canvas>();
        context.Scene.Add(root);
        var outer = root.AddRect<RectMask>("outer");
        outer.SceneObject.Rect().At(Vector2.Zero, default, new(960, 1080));
        var inner = outer.SceneObject.AddRect<RectMask>("inner");
        // The place is relative to the outer mask. The inner one covers 480 to 1440 units across
        // and the lower 540, of which the outer mask leaves 480 to 960.
        inner.SceneObject.Rect().At(Vector2.Zero, new(480, 0), new(960, 540));
        var image = inner.SceneObject.AddRect<Image>("image");
        // The offset of -480 undoes that of the inner mask, so the image covers the whole canvas
        // and the masks alone limit what is seen.
        image.RectTransform.At(Vector2.Zero, new(-480, 0), new(1920, 1080));
        image.Color = Color.Hex(0xFF0000);

        var picture = context.Render();
        // The masks share 480 by 540 units, which is 48 by 54 pixels.
        Assert.Equal(48 * 54, picture.Count(DrawnPicture.IsRed));
        Assert.True(DrawnPicture.IsRed(picture[48, 0]) && DrawnPicture.IsRed(picture[95, 53]));
        // A disabled mask no longer cuts, but its rectangle still places the image. Only the outer
        // mask is left, with 96 columns of full height.
        inner.Enabled = false;
        Assert.Equal(96 * 108, context.Render().Count(DrawnPicture.IsRed));
        outer.SceneObject.Add<CanvasGroup>().Alpha = 0.5f;
        inner.SceneObject.Add<CanvasGroup>().Alpha = 0.8f;
        // The alphas multiply: 0.5 * 0.8 = 0.4, and 0.4 * 255 = 102.
        Assert.InRange(context.Render()[10, 10].R, 100, 104);
        Assert.Equal(0.4f, image.InheritedAlpha, 0.001f);
    }

    [Theory]
    [InlineData(true, 48 * 54)]
    [InlineData(false, 192 * 108)]
    public void Masks_cut_off_models_but_not_the_graphics_after_them(bool isMasked, int pixels)
    {
        using var context = new OffscreenContext(192, 108);
        var root = RectObjects.NewRect("canvas");
        root.Add<Canvas>();
        context.Scene.Add(root);
        var mask = root.AddRect<RectMask>("mask");
        // The mask covers columns 48 to 95 and rows 54 to 107. The model is scaled far beyond the
        // canvas, so without the mask it fills the picture.
        mask.SceneObject.Rect().At(Vector2.Zero, new(480, 540), new(480, 540));
        var model = mask.SceneObject.AddRect<MeshGraphic>("model");
        model.Model = Shapes.Square();
        // Materials go with submeshes by index. The null entry for submesh 0 must be tolerated,
        // and the green comes from submesh 1.
        model.Materials.AddRange([null, Shapes.Plain(Color.Hex(0x00FF00))]);
        // The second submesh has to exist before its indices are set.
        model.Model.SubMeshCount = 2;
        model.Model.SetIndices(1, [0, 1, 2, 0, 2, 3]);
        model.RectTransform.LocalScale = new(4000, 4000, 1);
        model.IsMasked = isMasked;

        var picture = context.Render();
        Assert.Equal(pixels, picture.Count(DrawnPicture.IsGreen));
        Assert.True(DrawnPicture.IsGreen(picture[48, 54]) && DrawnPicture.IsGreen(picture[95, 107]));
        // The image is a later sibling of the mask, not a child, so it must cover the whole
        // picture and hide the model.
        root.AddRect<Image>("front").RectTransform.Fill();
        Assert.Equal(0, context.Render().Count(DrawnPicture.IsGreen));
        Assert.Empty(context.Errors);
    }

    [Fact]
    public void Models_fade_with_the_group_around_them()
    {
        using var context = new OffscreenContext(192, 108);
        var root = RectObjects.NewRect("canvas");
        root.Add<Canvas>();
        var group = root.Add<CanvasGroup>();
        context.Scene.Add(root);
        var model = root.AddRect<MeshGraphic>("model");
        model.Model = Shapes.Square();
        model.Materials.Add(new Material("Lit") { Color = new(0, 1, 0) });
        model.RectTransform.LocalScale = new(4000, 4000, 1);

        Assert.Equal(192 * 108, context.Render().Count(DrawnPicture.IsGreen));
        group.Alpha = 0.25f;
        // The fade is measured by how many pixels are still green, about a quarter of them at an
        // alpha of 0.25, not by how bright they are.
        Assert.InRange(context.Render().Count(DrawnPicture.IsGreen) / (192 * 108f), 0.2f, 0.3f);
    }

    [Fact]
    public void Letters_show_in_the_frame_that_first_uses_them()
    {
        using var context = new OffscreenContext(192, 108);
        var root = RectObjects.NewRect("canvas");
        root.Add<Canvas>();
        context.Scene.Add(root);
        var text = root.AddRect<Text>("text");
        text.RectTransform.Fill();
        text.Size = 400;
        foreach (var letter in "iWxЖ")
        {
            text.Value = $"{letter}";
            // There is one render for each new letter, so a letter that came a frame late would
            // leave too few bright pixels. The upper limit, about a tenth of the picture, rules
            // out a filled block.
            var picture = context.Render();
            Assert.InRange(picture.Count(static c => c.R > 200), 40, 2000);
        }
        Assert.Empty(context.Errors);
    }

    [Fact]
    public void A_material_brings_its_own_texture_and_a_raw_image_its_picture()
    {
        using var context = new OffscreenContext(192, 108);
        var root = RectObjects.NewRect("canvas");
        root.Add<Canvas>();
        context.Scene.Add(root);
        var (red, blue) = (new Texture(1, 1), new Texture(1, 1));
        red.Edit<Color32>().Fill(new(255, 0, 0));
        blue.Edit<Color32>().Fill(new(0, 0, 255));
        var image = root.AddRect<Image>("image");
        image.RectTransform.Fill();
        image.Material = new Material("Interface") { MainTexture = red };
        Assert.True(DrawnPicture.IsRed(context.Render().Middle));
        // Only the material changes here, not the image, and the next picture must still show the
        // new texture.
        image.Material.MainTexture = blue;
        Assert.True(DrawnPicture.IsBlue(context.Render().Middle));

        image.Material = null;
        // The raw image is added later and fills the same area, so it lies over the plain image.
        var raw = root.AddRect<RawImage>("raw");
        raw.RectTransform.Fill();
        raw.Picture = red;
        Assert.True(DrawnPicture.IsRed(context.Render().Middle));
        Assert.Empty(context.Errors);
    }

    /// <summary>
    /// The fourth combination is left out, as near parts that come last end up in front by either
    /// rule.
    /// </summary>
    [Theory]
    [InlineData(true, true)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void Parts_of_one_model_hide_each_other_by_depth_and_later_models_lie_on_top(bool isOneModel, bool isNearFirst)
    {
        using var context = new OffscreenContext(192, 108);
        var root = RectObjects.NewRect("canvas");
        root.Add<Canvas>();
        context.Scene.Add(root);
        var holder = root.AddRect("holder");
        foreach (var isNear in new[] { isNearFirst, !isNearFirst })
        {
            // Parts of one model share a holder, while separate models each get a parent of their
            // own below the canvas.
            var part = (isOneModel ? holder : root.AddRect("model")).AddRect<MeshGraphic>("part");
            part.Model = Shapes.Square();
            var material = new Material("Lit");
            material.Color = isNear ? new(0, 1, 0) : new(1, 0, 0);
            part.Materials.Add(material);
            part.RectTransform.LocalScale = new(200);
            // The smaller z is nearer to the viewer. Both parts have the same size and middle, so
            // one hides the other.
            part.RectTransform.LocalPosition = new(0, 0, isNear ? -50 : 50);
        }
        var middle = context.Render().Middle;
        // Within one model the near green part wins in either order. With separate models the
        // later one wins, even though the red part lies farther away.
        Assert.True(isOneModel || !isNearFirst ? DrawnPicture.IsGreen(middle) : DrawnPicture.IsRed(middle), $"{middle}");
    }
}
