using Kelmora.Engine.Devices;
using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Kelmora.Testing;

/// <summary>
/// An invisible surface to draw on: memory or, where the system has no driver for that, a hidden window. Skips the test
/// where there is neither. The system is asked and not the game, because a game that can't start there is a fault.
/// </summary>
internal sealed unsafe class HiddenWindow : IDisposable
{
    private SDL_Window* _window;
    private SDL_GLContextState* _context;

    /// <param name="isOld">Whether to use OpenGL 4.1, the oldest version that is supported.</param>
    public HiddenWindow(int width = 16, int height = 16, bool isOld = false)
    {
        if (OperatingSystem.IsMacOS())
            Skip("On macOS only the first thread of a program may open windows, and tests run on others.");

        // A driver gives its newest version for any request, unless it is told to be an older one.
        if (isOld)
            SDL_setenv_unsafe("MESA_GL_VERSION_OVERRIDE"u8, "4.1"u8, 1);
        else
            SDL_unsetenv_unsafe("MESA_GL_VERSION_OVERRIDE"u8);

        var reason = $"This needs graphics with OpenGL 4.3. {GraphicsUnavailableException.Help}";
        foreach (var driver in (string?[])["offscreen", null])
        {
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, driver);
            var isOpen = TryOpen(width, height, isOld ? 1 : 3);
            if (isOpen && (!isOld || IsOld()))
                return;
            reason = isOpen ? "The driver does not become older." : $"{reason} ({SDL_GetError()})";
            Dispose();
        }
        Skip(reason);
    }

    public void Dispose()
    {
        SDL_GL_DestroyContext(_context);
        SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    private static void Skip(string reason)
    {
        // The console shows only the warnings of a skipped test.
        TestContext.Current.AddWarning(reason);
        Assert.Skip(reason);
    }

    private static bool IsOld()
    {
        using var gl = GL.GetApi(GameWindow.GetProcAddress);
        return gl.GetInteger(GetPName.MinorVersion) == 1;
    }

    private bool TryOpen(int width, int height, int minorVersion)
    {
        _window = null;
        _context = null;
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            return false;
        SDL_GL_ResetAttributes();
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 4);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, minorVersion);
        _window = SDL_CreateWindow("test", width, height, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        if (_window is not null)
            _context = SDL_GL_CreateContext(_window);
        return _context is not null;
    }
}
