using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Rendering;

namespace Kelmora.Tests.Rendering;

public class ColourOverlayTests
{
    private const double Frame = 0.05;

    [Fact]
    public void Black_fades_in_holds_until_it_is_told_to_end_and_fades_out()
    {
        using var world = new TestWorld();
        var (overlays, image) = Add<Image>(world, image => image.Color = Color.Clear);
        var black = overlays.Create(Color.Black, 0.5f, 0.5f, float.MaxValue);

        Assert.Equal(0.5, AlphaAfter(0.25), 0.01);
        Assert.Equal(1, AlphaAfter(0.25), 0.01);
        Assert.Equal(1, AlphaAfter(10));
        black.End(1);
        Assert.False(black.IsValid);
        Assert.Equal(1, AlphaAfter(1), 0.01);
        Assert.Equal(0.5, AlphaAfter(0.25), 0.01);
        AlphaAfter(0.4);
        Assert.False(overlays.SceneObject.Active);
        Assert.Empty(UIDepthProxy.DepthProxies);

        float AlphaAfter(double seconds)
        {
            world.Run(seconds, (int)(1 / Frame));
            return image.Color.A;
        }
    }

    [Fact]
    public void Later_layers_cover_earlier_ones_by_their_own_alpha_and_only_in_masked_channels()
    {
        using var world = new TestWorld();
        var (overlays, image) = Add<Image>(world, image => image.Color = Color.White);
        overlays.Create(new(1, 0, 0), 0, 0, 100);
        var blue = overlays.Create(new(0, 0, 1), 0, 0, 100);
        world.Step();
        Assert.Equal(new Color(0, 0, 1), image.Color);

        blue.Instance = blue.Instance with { Color = new(0, 0, 1, 0.5f) };
        world.Step();
        Assert.Equal(new Color(0.5f, 0, 0.5f), image.Color);

        overlays.Mask = ColourOverlays.ColourMask.R;
        world.Step();
        Assert.Equal(new Color(0.5f, 1, 1), image.Color);

        blue.Dispose();
        world.Step();
        Assert.Equal((new Color(1, 1, 1), -1f), (image.Color, blue.Activation));
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(0.99f, false)]
    public void Only_an_opaque_cover_hides_the_world(float alpha, bool hides)
    {
        using var world = new TestWorld();
        var (black, _) = Add<Image>(world, image => image.Color = Color.Clear);
        black.Create(Color.Black.WithAlpha(alpha), 0, 0, 100);
        var (group, _) = Add<CanvasGroup>(world, group => group.Alpha = 0);
        group.Create(Color.Black.WithAlpha(alpha), 0, 0, 100);
        world.Step();
        Assert.Equal((hides, hides), (black.RequireScreenRect().Width > 0, group.RequireScreenRect().Width > 0));
        Assert.Equal(hides ? 0 : InputState.ScreenWidth, UIDepthProxy.GetClippedRectangle().Width);
    }

    [Fact]
    public void A_tinted_model_covers_nothing_and_leaves_the_shared_material_alone()
    {
        using var world = new TestWorld();
        var shared = new Material("Unlit");
        var (overlays, model) = Add<MeshRenderer>(world, model => model.Material = shared);
        overlays.Create(new(1, 0, 0), 0, 0, 100);
        world.Step();
        Assert.Equal((new Color(1, 0, 0), Color.White), (model.Material!.Color, shared.Color));
        Assert.Equal(default, overlays.RequireScreenRect());
    }

    private static (ColourOverlays Overlays, T Target) Add<T>(TestWorld world, Action<T> prepare) where T : Component, new()
    {
        var thing = RectObjects.NewRect("Overlay");
        thing.Active = false;
        var target = thing.Add<T>();
        prepare(target);
        var overlays = thing.Add<ColourOverlays>();
        world.Scene.Add(thing);
        return (overlays, target);
    }
}
