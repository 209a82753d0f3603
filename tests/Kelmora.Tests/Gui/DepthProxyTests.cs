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
