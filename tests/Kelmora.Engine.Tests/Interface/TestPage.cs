using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;

namespace Kelmora.Engine.Tests.Interface;

/// <summary>A canvas on a screen of a given size, with a clock and devices that a test moves by hand.</summary>
public sealed class TestPage : IDisposable
{
    // Graphics of a new page count as seen for long, so that they can be pressed at once.
    private const double LongAgo = -10;

    private readonly InputDevice _before = InputState.Device;

    public TestPage(int width = 1920, int height = 1080)
    {
        Time = new ManualClock();
        Clock.Use(Time);
        InputState.Device = Device = new InputDevice();
        Device.Resize(width, height);
        Root = RectObjects.NewRect("Canvas");
        Canvas = Root.Add<Canvas>();
        Pointers = Root.Add<PointerSystem>();
        Scenes.Create("Interface").Add(Root);
        Root.Rect().CameAt = LongAgo;
        FrameLoop.ReadInput = Device.BeginFrame;
        // In a new atlas all visible pictures are drawn once more, which would disturb tests that count.
        _ = Atlas.Texture;
    }

    public ManualClock Time { get; }
    public InputDevice Device { get; }
    public SceneObject Root { get; }
    public Canvas Canvas { get; }
    public PointerSystem Pointers { get; }

    /// <summary>Runs one frame, and brings the page up to date at its end.</summary>
    public void Step(double seconds = 1 / 60d)
    {
        Time.Advance(seconds);
        FrameLoop.Step();
        Canvas.Page.Refresh();
    }

    public void Wait(double seconds)
    {
        for (var time = 0.0; time < seconds; time += 0.05)
            Step(0.05);
    }

    /// <summary>Adds a rectangle to the canvas, by its lower left corner in pixels of a 1920 x 1080 screen.</summary>
    public T Add<T>(string name, float x, float y, float width, float height, SceneObject? parent = null) where T : Component, new()
    {
        var part = (parent ?? Root).AddRect<T>(name);
        part.SceneObject.Rect().At(Vector2.Zero, new(x, y), new(width, height)).CameAt = LongAgo;
        return part;
    }

    public void MoveTo(float x, float y)
    {
        Device.MoveMouse(new(x, y));
        Step();
    }

    public void Press()
    {
        Device.Press(MouseButton.Left);
        Step();
    }

    public void Release()
    {
        Device.Release(MouseButton.Left);
        Step();
    }

    public void Click(float x, float y)
    {
        MoveTo(x, y);
        Press();
        Release();
    }

    public void Dispose()
    {
        Scenes.Clear();
        FrameLoop.ReadInput = null;
        InputState.Device = _before;
    }
}
