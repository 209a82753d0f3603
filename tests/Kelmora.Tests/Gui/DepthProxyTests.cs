using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Tests.Gui;

public class DepthProxyTests
{
    private static readonly Rect Screen = new(0, 0, 1000, 600);

    public static TheoryData<string, Rect[], Rect> Panels => new()
    {
        { "nothing", [], Screen },
        { "a bar along the bottom", [new(0, 0, 1000, 200)], new(0, 200, 1000, 400) },
        { "half a bar", [new(0, 0, 500, 200)], Screen },
        { "two halves that nearly touch, the lower one counts", [new(0, 0, 499.8f, 200), new(500, 0, 500, 150)], new(0, 150, 1000, 450) },
        { "a side panel", [new(700, 0, 300, 600)], new(0, 0, 700, 600) },
        { "a side panel above a bar", [new(700, 100, 300, 500), new(0, 0, 1000, 100)], new(0, 100, 700, 500) },
        { "a window in the middle", [new(200, 200, 300, 300)], Screen },
    };

    [Theory]
    [MemberData(nameof(Panels))]
    public void Covered_edges_move_inwards(string what, Rect[] panels, Rect expected) => Assert.Equal((what, expected), (what, Clip(panels)));

    [Fact]
    public void A_full_cover_leaves_nothing()
    {
        var rest = Clip(Screen);
        Assert.Equal((0, 0), (rest.Width, rest.Height));
    }

    [Fact]
    public void The_land_behind_a_proxy_is_not_drawn()
    {
        using var context = new OffscreenContext(192, 108);
        context.Camera.Transform.Position = new(0, 0, -3);
        var wall = context.Scene.Add("wall").Add<MeshRenderer>();
        wall.Mesh = Shapes.Square();
        wall.Material = Shapes.Plain(new(1, 0, 0));
        wall.Transform.LocalScale = new(20);
        var root = RectObjects.NewRect("canvas");
        root.Add<Canvas>();
        var proxy = root.AddRect<UIDepthProxy>("proxy");
        proxy.RectTransform.At(Vector2.Zero, default, new(960, 1080));
        proxy.DepthMaterial = new Material("DepthOnly");
        context.Scene.Add(root);
        FrameLoop.Step();
        var picture = context.Render();
        Assert.Equal((new Color32(0, 0, 0), true), (picture[40, 54], DrawnPicture.IsRed(picture[150, 54])));
        Assert.Equal(new Rect(96, 0, 96, 108), UIDepthProxy.GetClippedRectangle());
        Assert.Empty(context.Errors);
    }

    private static Rect Clip(params Rect[] panels)
    {
        var proxies = Array.ConvertAll(panels, panel => new Panel(panel));
        UIDepthProxy.DepthProxies.AddRange(proxies);
        try
        {
            return UIDepthProxy.GetClippedRectangle(Screen);
        }
        finally
        {
            UIDepthProxy.DepthProxies.Clear();
        }
    }

    private sealed class Panel(Rect rect) : IUIDepthProxy
    {
        public Rect RequireScreenRect() => rect;
    }
}
