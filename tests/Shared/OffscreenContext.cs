using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;
using SDL;
using static SDL.SDL3;

namespace Kelmora.Testing;

/// <summary>An OpenGL context without a display, a scene of its own and a way to look at the pixels.</summary>
public sealed unsafe class OffscreenContext : IDisposable
{
    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _context;
    private readonly GraphicsDevice _before = GraphicsDevice.Current;
    private readonly SceneRenderer _renderer;

    /// <param name="isOld">With OpenGL 4.1, the oldest that will do.</param>
    public OffscreenContext(int width = 96, int height = 64, bool isOld = false)
    {
        // A driver gives its newest version for any request, unless it is told to be an older one.
        if (isOld)
            SDL_setenv_unsafe("MESA_GL_VERSION_OVERRIDE"u8, "4.1"u8, 1);
        else
            SDL_unsetenv_unsafe("MESA_GL_VERSION_OVERRIDE"u8);
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        Assert.True(SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO), SDL_GetError());
        SDL_GL_ResetAttributes();
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 4);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, isOld ? 1 : 3);
        _window = SDL_CreateWindow("test", width, height, SDL_WindowFlags.SDL_WINDOW_OPENGL);
        Assert.True(_window is not null, SDL_GetError());
        _context = SDL_GL_CreateContext(_window);
        Assert.True(_context is not null, SDL_GetError());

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

    /// <summary>At the origin, looking along z, in front of black.</summary>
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
        _renderer.Dispose();
        GraphicsDevice.Current.Dispose();
        GraphicsDevice.Current = _before;
        SDL_GL_DestroyContext(_context);
        SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    private void Listen(LogLevel level, string text)
    {
        if (level != LogLevel.Message)
            Errors.Add(text);
    }
}
