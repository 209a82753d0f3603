using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Tests.Gui;

public sealed class TabTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly InputDevice _device = new();
    private readonly InputDevice _before = InputState.Device;
    private readonly SceneObject _root = RectObjects.NewRect("canvas");
    private readonly GUITabManagerDraggable _frame;

    public TabTests()
    {
        InputState.Device = _device;
        _device.Resize(1920, 1080);
        FrameLoop.ReadInput = _device.BeginFrame;
        _root.Add<Canvas>();
        _root.Add<PointerSystem>().DragThreshold = 1;
        _frame = _root.AddRect("frame").Add(new GUITabManagerDraggable { AutoDisable = false, TabInEase = GUITabManager.TabEasings.Smooth });
        _frame.SceneObject.Add<Image>();
    }

    public void Dispose()
    {
        FrameLoop.ReadInput = null;
        InputState.Device = _before;
        _world.Dispose();
    }

    /// <summary>The anchors of the frame and of its tab, and the frame's lower and upper edge on a screen 1080 high: open, and shut.</summary>
    public static TheoryData<string, float, float, float, float, float, float, float, float> Arrangements => new()
    {
        { "foot, tab of its own height", 0, 0, 0, 0, 0, 296, 0, 0 },
        { "foot, tab that fills it", 0, 0, 0, 1, 0, 400, 0, 0 },
        { "head, tab of its own height", 1, 1, 0, 0, 784, 1080, 1080, 1080 },
        { "whole screen, tab that fills it", 0, 1, 0, 1, 0, 1080, -1080, 0 },
    };

    [Theory]
    [MemberData(nameof(Arrangements))]
    public void The_frame_takes_the_size_of_its_tab(string what, float frameMin, float frameMax, float tabMin, float tabMax, float low, float high,
        float shutLow, float shutHigh)
    {
        var rect = (RectTransform)_frame.Transform;
        rect.SetAnchors(new(0, frameMin), new(1, frameMax));
        rect.Pivot = new(0.5f, frameMin);
        rect.SetOffsets(frameMin == frameMax ? new(0, frameMin == 1 ? -400 : 0) : default, frameMin == frameMax ? new(0, frameMin == 1 ? 0 : 400) : default);
        var tab = AddTab("tab", tabMin, tabMax, 296);
        _world.Scene.Add(_root);
        _world.Step(2);
        Assert.Equal($"{what}: {shutLow} to {shutHigh}", $"{what}: {Edges()}");
        tab.NavigateToSelf();
        _world.Run(1);
        Assert.Equal($"{what}: {low} to {high}", $"{what}: {Edges()}");
        _frame.RevertToEntry();
        _world.Run(1);
        Assert.Equal($"{what}: {shutLow} to {shutHigh}", $"{what}: {Edges()}");
    }

    [Theory]
    [InlineData("let go at 59 %", 0.59, 0, false)]
    [InlineData("let go at 61 %", 0.61, 0, true)]
    [InlineData("flung open", 0.15, 60, true)]
    [InlineData("flung shut", 0.95, -60, false)]
    public void A_pulled_frame_settles_open_or_shut_by_the_way_it_was_let_go(string what, double share, float fling, bool isOpen)
    {
        var tab = OpenFrameAtFoot();

        // The frame is pulled by its upper edge, slowly, and at the end perhaps with a swing.
        _device.MoveMouse(new(900, 398));
        _world.Step();
        _device.Press(MouseButton.Left);
        _world.Step();
        var goal = (float)(400 * share) - fling;
        for (var y = 397f; y > goal; y -= 3)
            Move(y);
        Move(goal);
        if (fling == 0)
            for (var i = 0; i < 120; i++)
                Move(goal + i % 2 * 0.01f);
        else
            Move(goal + fling);
        _device.Release(MouseButton.Left);
        _world.Run(1);
        Assert.Equal((what, isOpen), (what, tab.IsActive));
        Assert.Equal(isOpen ? "0 to 400" : "0 to 0", Edges());

        void Move(float y)
        {
            _device.MoveMouse(new(900, y));
            _world.Step();
        }
    }

    /// <summary>A frame settles by the speed of the hand, at any frame rate.</summary>
    [Theory]
    [InlineData(60, 400, true)]
    [InlineData(15, 400, true)]
    [InlineData(60, 2000, false)]
    [InlineData(15, 2000, false)]
    public void The_frame_rate_does_not_change_how_a_pulled_frame_settles(int framesPerSecond, float speed, bool isOpen)
    {
        var tab = OpenFrameAtFoot();
        _device.MoveMouse(new(900, 398));
        _world.Step();
        _device.Press(MouseButton.Left);
        _world.Step();
        for (var y = 398 - speed / framesPerSecond; y > 245; y -= speed / framesPerSecond)
        {
            _device.MoveMouse(new(900, y));
            _world.Step(1, 1d / framesPerSecond);
        }
        _device.Release(MouseButton.Left);
        _world.Run(1);
        Assert.Equal(isOpen, tab.IsActive);
    }

    /// <summary>The list passes a pull beyond its end on to the frame, and the frame back to the list.</summary>
    [Fact]
    public void A_list_can_be_pulled_while_its_frame_rises_above_the_pointer()
    {
        var tab = OpenFrameAtFoot();
        var list = tab.SceneObject.AddRect("list").Add(new ScrollRectQ { Content = tab.SceneObject.AddRect("rows").Rect() });
        list.SceneObject.Add<Image>();
        list.SceneObject.Rect().SetAnchors(default, Vector2.One);
        list.SceneObject.Rect().SetOffsets(default, default);
        foreach (var (from, way) in new[] { (300, -5), (300, 5), (20, -5), (20, 5) })
        {
            _device.MoveMouse(new(900, from));
            _world.Step();
            _device.Press(MouseButton.Left);
            _world.Step();
            for (var i = 1; i <= 40; i++)
            {
                _frame.SetMargins(new(0, i * 10, 0, 0));
                _device.MoveMouse(new(900, from + i * way));
                _world.Step();
            }
            _device.Release(MouseButton.Left);
            _frame.SetMargins(default);
            tab.NavigateToSelf();
            _world.Run(1);
        }
        Assert.Equal("0 to 400", Edges());
    }

    [Fact]
    public void One_tab_slides_out_as_the_other_slides_in_and_a_mark_shows_news()
    {
        var (first, second) = (AddTab("TAB_First", 0, 1, 0), AddTab("TAB_Second", 0, 1, 0));
        _frame.TXT_Title = _root.AddRect<Text>("title");
        _frame.Tabs = [first, second];
        second.TabConfig.ICO_Notification = _root.AddRect("news");
        second.News = 3;
        _world.Scene.Add(_root);
        _world.Step(2);
        first.NavigateToSelf();
        _world.Run(1);
        Assert.Equal(("First", true), (_frame.TXT_Title.Value, second.TabConfig.ICO_Notification.Active));

        first.NavigateTo(second);
        _world.Run(0.08);
        Assert.True(first.rectTransform.AnchorMin.X < 0 && second.rectTransform.AnchorMin.X > 0, "both are on their way");
        _world.Run(0.2);
        Assert.False(first.SceneObject.Active);
        Assert.Equal((Vector2.Zero, Vector2.Zero), (first.rectTransform.AnchorMin, second.rectTransform.AnchorMin));
        Assert.Equal("Second", _frame.TXT_Title.Value);
        second.ClearNotification();
        second.NavigateTo(first);
        foreach (var (news, isShown) in new[] { (3, false), (1, false), (2, true) })
        {
            second.News = news;
            _world.Step();
            Assert.Equal((news, isShown), (news, second.TabConfig.ICO_Notification.Active));
        }
    }

    /// <summary>Twelve frames of a sixtieth take as long as the frame takes to shut, give or take some microseconds.</summary>
    [Theory]
    [InlineData(1e-3)]
    [InlineData(5e-6)]
    [InlineData(1e-7)]
    [InlineData(0)]
    public void A_bar_that_made_room_for_a_frame_comes_back_once_the_frame_is_shut(double tooShort)
    {
        OpenFrameAtFoot();
        var bar = _root.AddRect("bar");
        _frame.AutoDisable = true;
        _frame.ComponentEnable.Add(new(bar, null, DisableWhileActive: true));
        _world.Run(1);
        Assert.False(bar.Active);
        _frame.RevertToEntry();
        _world.Step(1, 0.1);
        _world.Step(1, 0.1 - tooShort);
        _world.Run(1);
        Assert.Equal((false, true), (_frame.IsLive, bar.Active));
    }

    private string Edges()
    {
        var rect = ((RectTransform)_frame.Transform).RectIn(_root.Transform);
        return $"{MathF.Round(rect.YMin + 540)} to {MathF.Round(rect.YMax + 540)}";
    }

    private NewsTab AddTab(string name, float min, float max, float height)
    {
        var thing = _frame.SceneObject.AddRect(name);
        thing.Rect().SetAnchors(new(0, min), new(1, max));
        thing.Rect().SetOffsets(default, new(0, height));
        thing.Active = false;
        return thing.Add<NewsTab>();
    }

    private sealed class NewsTab : UITab
    {
        public int News;

        public override int GetNotificationCount() => News;
    }

    /// <summary>Opens a frame 400 units high at the foot of the screen, which is pulled by its upper edge.</summary>
    private NewsTab OpenFrameAtFoot()
    {
        var rect = (RectTransform)_frame.Transform;
        rect.SetAnchors(default, new(1, 0));
        rect.Pivot = new(0.5f, 0);
        rect.SetOffsets(default, new(0, 400));
        var tab = AddTab("tab", 0, 1, 0);
        _world.Scene.Add(_root);
        _world.Step(2);
        tab.NavigateToSelf();
        _world.Run(1);
        return tab;
    }
}
