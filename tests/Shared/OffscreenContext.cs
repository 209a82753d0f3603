using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;

namespace Kelmora.Testing;

/// <summary>An OpenGL context without a display, with a scene of its own and access to the drawn pixels.</summary>
public sealed class OffscreenContext : IDisposable
{
    private readonly HiddenWindow _window;
    private readonly GraphicsDevice _before = GraphicsDevice.Current;
    private readonly SceneRenderer _renderer;

    /// <param name="isOld">Whether to use OpenGL 4.1, the oldest version that is supported.</param>
    public OffscreenContext(int width = 96, int height = 64, bool isOld = false)
    {
        _window = new HiddenWindow(width, height, isOld);
        Log.Written += Listen;
        GraphicsDevice.Current = GraphicsDevice.OpenGL(GameWindow.GetProcAddress);
        InputState.Device = new InputDevice();
        InputState.Device.Resize(width, height);
        GraphicsQuality.Samples = 1;
        _renderer = new SceneRenderer();
        Scene = Scenes.Create("drawing");
        Camera = Scene.Add("camera").Add<Camera>();
        Camera.Clear = ClearMode.Color;
        Camera.IsMain = true;
    }

    public Scene Scene { get; }

    /// <summary>A camera at the origin that looks along z, with a black background.</summary>
    public Camera Camera { get; }

    public List<string> Errors { get; } = [];

    /// <summary>Draws one frame.</summary>
    public DrawnPicture Render(RenderTexture? target = null)
    {
        _renderer.Render();
        var size = new RectInt(0, 0, target?.Width ?? InputState.ScreenWidth, target?.Height ?? InputState.ScreenHeight);
        var pixels = GraphicsDevice.Current.Read(target, size);
        pixels.Wait();
        return new DrawnPicture(size.Width, size.Height, pixels.Data<Color32>().ToArray());
    }

    public void Dispose()
    {
        Log.Written -= Listen;
        Scenes.Clear();
        ShaderGlobals.Reset();
        GraphicsQuality.Level = 3;
        InputState.Device = new InputDevice();
        _renderer.Dispose();
        GraphicsDevice.Current.Dispose();
        GraphicsDevice.Current = _before;
        _window.Dispose();
    }

    private void Listen(LogLevel level, string text)
    {
        if (level != LogLevel.Message)
            Errors.Add(text);
    }
}
